/*
 * Tells the client where to upload and hands it a token.
 */
import type { Family } from '../family'
import { uploadToken } from '../uploads'

export const upload: Family = {
  'main/getUploadToken': (_request, { origin }) => ({ action: `${origin}/upload`, token: uploadToken() }),
}
