/** The oldest browsers that the app runs in. The start screen (index.html) turns older ones away. */
export const FLOOR = ['ios15.4', 'safari15.4', 'chrome93']

/** Rewrites what the floor's browsers would drop, and the build does not lower by itself. */
export const postcssOlderPhones = {
  postcssPlugin: 'older-phones',
  Declaration(declaration: { prop: string; value: string }) {
    // the classes' gradients name a colour space (iOS 16.2, Chrome 111)
    if (declaration.prop.startsWith('--un-gradient')) declaration.value = declaration.value.replace(/ in oklch\b/, '')
    // "dvh" (Chrome 108) mostly stands beside a var(), where a second declaration is no fallback; base.css has "--dvh"
    if (declaration.prop !== '--dvh') declaration.value = declaration.value.replace(/([\d.]+)dvh\b/g, 'calc($1 * var(--dvh))')
  },
}
