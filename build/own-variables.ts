import { presetWind3, type Preset } from 'unocss'

const defaults = presetWind3().theme!.preflightBase as Record<string, string | number>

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
        Object.keys(defaults)
          .map((name) => `@property ${name}{syntax:"*";inherits:false}`)
          .join(''),
    },
  ],
  postprocess({ entries }) {
    for (const entry of entries) if (typeof entry[1] === 'string') entry[1] = entry[1].replace(/var\((--un-[\w-]+)\)/g, withDefault)
  },
})
