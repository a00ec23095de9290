/*
 * Answers requests to /track with an empty JSON object and keeps nothing.
 */
import { serveFiles } from '../core/files'

serveFiles(/^\/track$/, (_url, response) => void response.setHeader('Content-Type', 'application/json').end('{}'))
