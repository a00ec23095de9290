import type { Plugin } from 'vite'

/** Chromium only heeds it before all code. */
const HINT = '//# allFunctionsCalledOnLoad\n'

/**
 * For files of which nearly every function runs as soon as they are there. Chromium then reads them all while a file is
 * arriving, beside the page's own work, and not one by one when they are called.
 */
export const readWhileArriving = (...names: string[]): Plugin => ({
  name: 'read-while-arriving',
  generateBundle: {
    // the build, too, puts code before the file's own
    order: 'post',
    handler(_options, files) {
      for (const file of Object.values(files)) if (file.type === 'chunk' && names.includes(file.name)) file.code = HINT + file.code
    },
  },
})
