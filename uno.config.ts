import { defineConfig, presetIcons, presetWind3 } from 'unocss'
import { presetIconFont } from './build/icon-font'
import { presetOwnVariables } from './build/own-variables'
import { rpxToCss } from './src/services/format/rpx'
import { colors, controls } from './src/theme'

export default defineConfig({
  // lists of tabs and menus in plain modules name their icons, too
  content: { pipeline: { include: [/\.vue($|\?)/, /\/src\/(components|features|pages|runtime)\/.*\.ts$/] } },
  presets: [
    presetWind3({ preflight: false }),
    presetOwnVariables(),
    presetIconFont(),
    // the two-coloured ones, which a font cannot draw
    presetIcons({ extraProperties: { display: 'inline-block', 'vertical-align': 'middle', 'flex-shrink': '0' } }),
  ],
  theme: {
    colors,
    fontSize: {
      xs: ['12px', '17px'],
      sm: ['13px', '19px'],
      base: ['14px', '21px'],
      md: ['15px', '22px'],
      lg: ['16px', '24px'],
      xl: ['18px', '26px'],
      '2xl': ['22px', '30px'],
    },
    borderRadius: { DEFAULT: '8px', sm: '4px', lg: '12px', xl: '16px' },
  },
  shortcuts: {
    card: 'bg-white rounded-lg overflow-hidden',
    // a word that acts, with room for a finger
    'text-button': 'min-h-40px inline-flex items-center justify-center gap-4px px-8px text-base text-brand-dark',
    // the small round button at the foot of a card; add "border-brand text-brand-dark" for the main one
    'card-button':
      'h-32px shrink-0 inline-flex items-center justify-center relative rounded-full border border-solid border-[#d9dce1] bg-white px-14px text-sm after:absolute after:content-empty after:inset-x-0 after:-inset-y-5px',
    // the round button that floats over a list's lower right corner
    'float-button':
      'fixed bottom-[calc(32px+var(--safe-bottom))] right-16px z-15 h-56px w-56px flex items-center justify-center rounded-full bg-brand text-white shadow-[0_4px_12px_rgba(0,0,0,0.2)]',
    'list-row': 'min-h-48px flex items-center gap-12px bg-white px-16px py-12px',
    // a control that answers for its whole row; that one is `relative`
    'row-tap': 'after:absolute after:content-empty after:inset-0',
    'tap-area': 'min-h-40px min-w-40px flex items-center justify-center',
    // a page's outermost element: at least as high as the screen, with its bar at the bottom
    'page-fill': 'flex flex-col min-h-[calc(100dvh-var(--page-top)-var(--page-bottom))]',
    'fixed-bottom': 'fixed inset-x-0 bottom-[var(--page-bottom)] z-10',
  },
  preflights: [
    {
      getCSS: () =>
        `:root:root{${Object.entries(controls)
          .map(([name, value]) => `--van-${name}:${value}`)
          .join(';')}}`,
    },
  ],
  postprocess(util) {
    for (const entry of util.entries) {
      if (typeof entry[1] === 'string' && entry[1].includes('rpx')) entry[1] = rpxToCss(entry[1])
    }
  },
})
