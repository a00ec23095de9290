/*
 * Builds the lint configuration from the presets for TypeScript and Vue, and adds rules of its
 * own, written as selectors on the syntax tree. Names that pages must not import are partly read
 * from the sources of the services when the configuration loads. Where two entries set the same
 * rule for a file the later one wins, so exceptions stand after what they lift.
 */
import { readFileSync } from 'node:fs'
import vue from 'eslint-plugin-vue'
import { defineConfig } from 'eslint/config'
import ts from 'typescript-eslint'

/**
 * Makes a whole rule of one selector: ESLint calls the function under that key for each node that
 * matches.
 */
const forbid = (selector, message) => ({ create: (context) => ({ [selector]: (node) => context.report({ node, message }) }) })

/**
 * Both judge by form alone. An await inside any function passes the first; the second finds `await
 * import('./a')`, but not `import('./a').then(f)`, where the import is no direct child of an
 * await.
 */
const moduleRules = {
  'no-top-level-await': forbid(
    ':matches(AwaitExpression, ForOfStatement[await=true]):not(:function *)',
    'No await at the top of a module: WebKit lets a second importer go on before it has run.',
  ),
  'no-silent-import': forbid(
    'AwaitExpression > ImportExpression, ImportSpecifier[imported.name=defineAsyncComponent]',
    'Code may fail to come, and the user must hear of it: fetch it with needCode() or lazyComponent().',
  ),
}

/** What `usePageActions()` binds to a page. */
const BOUND = ['first', 'page'].flatMap((name) =>
  readFileSync(new URL(`src/services/actions/${name}-actions.ts`, import.meta.url), 'utf8').match(/(?<=^ {4})[$\w]+(?=: )/gm),
)
/**
 * `BOUND` takes a name only after exactly four spaces and before a colon with a space, so
 * indenting the action files differently changes what is forbidden here.
 */
const unboundServices = {
  group: ['**/services/**', '**/runtime/**'],
  importNames: [...BOUND, 'APP', 'navigateTo', 'redirectTo', 'closeCovered', 'openModal', 'openActionSheet', 'openBusy', 'holdBusy'],
  message: 'A page acts in its own name: take it from usePageActions(), or from appActions for work that is the app’s.',
}

/**
 * Only a literal right behind the dots matches: `{ ...{ a: 1 } }` is refused, `{ ...(b ? { a: 1 }
 * : {}) }` is not.
 */
const spreadLiterals = {
  selector: 'ObjectExpression > SpreadElement > ObjectExpression, ArrayExpression > SpreadElement > ArrayExpression',
  message: 'Write a plain literal: a spread one hides surplus fields from the types.',
}

export default defineConfig(
  { ignores: ['dist', 'node_modules', '.look', '.test', 'src/components.d.ts'] },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  // how lines are broken is up to the formatter
  vue.configs['no-layout-rules'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    rules: {
      '@typescript-eslint/no-explicit-any': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/attributes-order': 'off',
      // a lost import shows in no type
      'vue/no-undef-directives': 'error',
      'vue/no-undef-components': ['error', { ignorePatterns: ['^(qx|vdr|van|cropper)-'] }],
      // some names are those that pages and server have always used
      'vue/prop-name-casing': 'off',
      'no-restricted-syntax': ['error', spreadLiterals],
      'vue/no-restricted-syntax': ['error', spreadLiterals],
      'no-console': ['error', { allow: ['warn', 'error', 'info'] }],
    },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts'],
    plugins: { modules: { rules: moduleRules } },
    rules: { 'modules/no-top-level-await': 'error', 'modules/no-silent-import': 'error' },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts', 'src/runtime/address-part.ts', 'src/services/format/encode.ts'],
    rules: {
      'no-restricted-globals': ['error', { name: 'encodeURIComponent', message: 'It throws on half a character: use encodePart.' }],
    },
  },
  { files: ['src/runtime/need-code.ts'], rules: { 'modules/no-silent-import': 'off' } },
  {
    files: ['src/{pages,features,components}/**'],
    ignores: ['**/*.test.ts'],
    rules: { 'no-restricted-imports': ['error', { patterns: [unboundServices] }] },
  },
  { files: ['scripts/**', 'server/**', 'tests/**'], rules: { 'no-console': 'off' } },
)
