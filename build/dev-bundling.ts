import { existsSync, readdirSync } from 'node:fs'
import type { DepOptimizationOptions } from 'vite'

const CONTROLS = new URL('../node_modules/vant/es/', import.meta.url)

const controlStyles = readdirSync(CONTROLS)
  .filter((control) => existsSync(new URL(`${control}/style/index.mjs`, CONTROLS)))
  .map((control) => `vant/es/${control}/style/index`)

/**
 * What the development server bundles at its start: for a library that it meets only later it reloads the whole app.
 * Its search follows imports, and so misses whatever a tag brings in: our own components, and the controls with their styles.
 */
export const devBundling: DepOptimizationOptions = {
  entries: ['index.html', 'src/**/{qx,vdr}-*.vue', 'src/pages/**/*.vue'],
  include: ['vant/es', ...controlStyles],
}
