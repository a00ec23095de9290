/*
 * Sets up the dev server, the build and the unit tests together. The icon font is made at
 * buildStart, and components used in templates are found by their qx- or vdr- file names or
 * through Vant's resolver. Scripts and styles are both built for FLOOR. The unit tests run in
 * happy-dom and are taken from src and server only, which keeps the browser tests under tests out
 * of that run.
 */
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import UnoCSS from 'unocss/vite'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { controlsFontApart } from './build/controls-font'
import { devBundling } from './build/dev-bundling'
import { ICON_FONT_FOLDER, makeIconFont } from './build/icon-font'
import { FLOOR, postcssOlderPhones } from './build/older-phones'
import { pageHead } from './build/page-head'
import { readWhileArriving } from './build/read-while-arriving'
import { postcssRpx } from './build/rpx'
import { standIn } from './build/stand-in'
import { commonChunk, startChunk } from './build/start-chunk'
import { FURTHER_FIRST_PAGES } from './src/app/first-pages'

/**
 * Resolves against this config's own folder, so the result does not depend on where the command is
 * started.
 */
const fileAt = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/**
 * This defineConfig comes from vitest/config because Vite's own type has no test field. In the
 * chunk groups, start has priority 1 and common the default 0, so a module that fits both goes to
 * start.
 */
export default defineConfig({
  // relative addresses: the built files can be served from any path
  base: './',
  resolve: { alias: { '@': fileAt('./src'), '@icons': ICON_FONT_FOLDER } },
  plugins: [
    { name: 'icon-font', buildStart: makeIconFont },
    vue(),
    UnoCSS(),
    Components({ globs: ['src/{components,features}/**/{qx,vdr}-*.vue'], dts: false, resolvers: [VantResolver()] }),
    pageHead(),
    readWhileArriving('start', 'libraries'),
    standIn(),
  ],
  // components are written with setup functions only
  define: { __VUE_OPTIONS_API__: 'false' },
  css: { postcss: { plugins: [postcssRpx, postcssOlderPhones, controlsFontApart] } },
  optimizeDeps: devBundling,
  build: {
    target: FLOOR,
    cssTarget: FLOOR,
    chunkSizeWarningLimit: 1200,
    reportCompressedSize: false,
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            { debugName: 'start', name: startChunk(fileAt('./src/main.ts')), priority: 1 },
            { debugName: 'common', name: commonChunk(FURTHER_FIRST_PAGES.map((page) => fileAt(`./src/${page}.vue`))) },
          ],
        },
      },
    },
  },
  test: {
    environment: 'happy-dom',
    // they start sooner than processes
    pool: 'threads',
    include: ['{src,server}/**/*.test.ts'],
    setupFiles: ['tests/support/unit-setup.ts'],
    restoreMocks: true,
    // its modules bring their styles along
    server: { deps: { inline: ['vant'] } },
  },
})
