import { presetWind3, type Preset } from 'unocss'

const defaults = presetWind3().theme!.preflightBase as Record<string, string | number>

const forEach = (write: (name: string) => string) => Object.keys(defaults).map(write).join('')
/** Before iOS 16.4 there is no "@property", which cannot be asked for; "margin-trim" came with it. */
const OLDER_WEBKIT = '(-webkit-hyphens:none) and (not (margin-trim:block))'

const withDefault = (used: string, name: string) => (name in defaults ? `var(${name},${defaults[name]})` : used)

/**
 * Classes for transforms, shadows and filters work through variables. The preset resets all fifty on every element,
 * which doubles the time that a phone takes for styles. Here they are not inherited, and have their default where used.
 */
export const presetOwnVariables = (): Preset => ({
  name: 'own-variables',
  preflights: [
    {
      getCSS: () =>
        forEach((name) => `@property ${name}{syntax:"*";inherits:false}`) +
        `@supports ${OLDER_WEBKIT}{*,::before,::after{${forEach((name) => `${name}:initial;`)}}}`,
    },
  ],
  postprocess({ entries }) {
    for (const entry of entries) if (typeof entry[1] === 'string') entry[1] = entry[1].replace(/var\((--un-[\w-]+)\)/g, withDefault)
  },
})
