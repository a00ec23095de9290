/*
 * Gives clients the upload address with a newly made token for it.
 */
import { handle } from '../core/handlers'
import { uploadToken } from './uploads'

handle({
  'main/getUploadToken': (_request, { origin }) => ({ action: `${origin}/upload`, token: uploadToken() }),
})
