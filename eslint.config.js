import vue from 'eslint-plugin-vue'
import { defineConfig } from 'eslint/config'
import ts from 'typescript-eslint'

const noTopLevelAwait = {
  create: (context) => ({
    ':matches(AwaitExpression, ForOfStatement[await=true]):not(:function *)': (node) =>
      context.report({ node, message: 'No await at the top of a module: WebKit lets a second importer go on before it has run.' }),
  }),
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
      // some names are those that pages and server have always used
      'vue/prop-name-casing': 'off',
      'no-console': ['error', { allow: ['warn', 'error', 'info'] }],
    },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts'],
    plugins: { webkit: { rules: { 'no-top-level-await': noTopLevelAwait } } },
    rules: { 'webkit/no-top-level-await': 'error' },
  },
  { files: ['scripts/**', 'server/**', 'tests/**'], rules: { 'no-console': 'off' } },
)
