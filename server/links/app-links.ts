import { serveFiles, type FileHandler } from '../core/files'

/** Links to pages of the app, as codes and messages carry them, open the app at that page. */
const openInApp: FileHandler = ({ pathname, search }, response) => {
  response.writeHead(302, { Location: `/#${pathname}${search}` }).end()
}

serveFiles(/^\/pages\//, openInApp)
