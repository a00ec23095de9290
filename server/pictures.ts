/*
 * Answers a request with one fixed SVG, a crimson circle on pale pink, whatever the address.
 */
import type { FileHandler } from './files'

export const drawPicture: FileHandler = (_url, response) => {
  response.setHeader('Content-Type', 'image/svg+xml')
  response.end('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="100" height="100" fill="#fbe9ee"/><circle cx="50" cy="50" r="26" fill="#d6284b"/></svg>')
}
