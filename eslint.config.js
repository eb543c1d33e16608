import { globSync } from 'node:fs';
import angular from 'angular-eslint';
import prettier from 'eslint-config-prettier';
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript';
import { importX } from 'eslint-plugin-import-x';
import { defineConfig, globalIgnores } from 'eslint/config';
import ts from 'typescript-eslint';
import { lightFirstScreen } from './scripts/light-first-screen.mjs';

const GROUND = ['models', 'core', 'ui-kit'];
/** Every folder with a part of the application: the shell, the features and `app`. */
const folders = [...new Set(globSync('src/**/*.routes.ts').map((file) => file.split(/[\\/]/)[1]))];
const features = folders.filter((folder) => !['shell', 'app'].includes(folder));

const ASK_THE_OWNER = 'Ask `Viewer`, or the service that owns the key.';

const inside = (...names) => names.map((name) => `./src/${name}`);

const importDirections = [
  ...GROUND.map((folder, level) => ({
    target: inside(folder),
    from: inside(...GROUND.slice(level + 1), ...folders),
    message: `The ground imports nothing above it: ${GROUND.join(' ← ')} ← shell and features ← app.`,
  })),
  {
    target: inside('shell', ...features),
    from: inside('app'),
    message: 'The app stands on the shell and the features, not the other way round.',
  },
  {
    target: inside('shell'),
    from: inside(...features),
    message: 'The shell names what it needs, and `app/` brings it from the features.',
  },
  ...features.map((folder) => ({
    target: inside(...features.filter((other) => other !== folder)),
    from: `./src/${folder}`,
    except: ['./shared'],
    message: `Other areas use only what lies in \`${folder}/shared/\`.`,
  })),
  ...folders.map((folder) => ({
    target: inside(folder),
    from: './src/**/*-page.ts',
    except: [`./src/${folder}/**`, './src/core/**'],
    message: 'Open the page of another folder by its route path.',
  })),
  {
    target: './backend/records',
    from: './backend',
    except: ['./records', './store.ts', './http.ts', './clock.ts', './pictures.ts'],
    message: 'Records know records only.',
  },
];

export default defineConfig(
  globalIgnores([
    'dist',
    'generated',
    'public',
    'android',
    'ios',
    '.angular',
    '.cache',
    'test-results',
    'playwright-report',
  ]),
  { linterOptions: { reportUnusedDisableDirectives: 'error' } },
  {
    files: ['**/*.ts'],
    extends: [ts.configs.recommendedTypeChecked, ts.configs.stylistic],
    plugins: { 'import-x': importX },
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    settings: {
      'import-x/resolver-next': [createTypeScriptImportResolver({ project: 'tsconfig.json' })],
      'import-x/parsers': { '@typescript-eslint/parser': ['.ts'] },
    },
    rules: {
      '@typescript-eslint/consistent-type-imports': ['error', { disallowTypeAnnotations: false }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      // Event handlers may return promises, for which nobody waits.
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      // `Validators.required` is passed on without its class.
      '@typescript-eslint/unbound-method': ['error', { ignoreStatic: true }],
      // An implementation may have nothing to do, or nothing to wait for.
      '@typescript-eslint/no-empty-function': 'off',
      '@typescript-eslint/require-await': 'off',
      // JSON comes as `any`. It may be given a type, but not be used without one.
      '@typescript-eslint/no-unsafe-argument': 'off',
      '@typescript-eslint/no-unsafe-assignment': 'off',
      '@typescript-eslint/no-unsafe-return': 'off',
      // This rule also reports assertions that are needed to keep a literal's own type.
      '@typescript-eslint/no-unnecessary-type-assertion': 'off',
      'import-x/no-cycle': ['error', { ignoreExternal: true, allowUnsafeDynamicCyclicDependency: true }],
      'import-x/no-restricted-paths': ['error', { zones: importDirections }],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-selector': [
        'error',
        { type: 'element', prefix: ['app', 'vesk'], style: 'kebab-case' },
      ],
    },
  },
  {
    files: inside(...features).map((folder) => `${folder.slice(2)}/**/*.ts`),
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            { group: ['@angular/material*'], message: 'Pages are built of vesk-* elements and plain HTML.' },
          ],
        },
      ],
    },
  },
  {
    files: features.map((folder) => `src/${folder}/**/*-{page,component,modal}.ts`),
    rules: {
      'no-restricted-globals': ['error', { name: 'localStorage', message: ASK_THE_OWNER }],
      'no-restricted-properties': ['error', { property: 'localStorage', message: ASK_THE_OWNER }],
    },
  },
  {
    files: ['src/**/*.ts'],
    plugins: { vesk: { rules: { 'light-first-screen': lightFirstScreen } } },
    rules: { 'vesk/light-first-screen': 'error' },
  },
  {
    files: ['backend/**/*.ts'],
    ignores: ['backend/clock.ts', 'backend/tests/**'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector:
            ":matches(MemberExpression[object.name='Date'][property.name='now'], NewExpression[callee.name='Date'][arguments.length=0])",
          message: 'Ask `clock.ts` what time it is.',
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
  {
    files: ['**/*.{spec,test}.ts', 'backend/tests/**/*.ts', 'e2e/**/*.ts'],
    rules: {
      '@typescript-eslint/no-non-null-assertion': 'off',
      '@typescript-eslint/no-unsafe-call': 'off',
      '@typescript-eslint/no-unsafe-member-access': 'off',
      '@typescript-eslint/no-floating-promises': [
        'error',
        {
          allowForKnownSafeCalls: [
            { from: 'package', package: 'node:test', name: ['test', 'it', 'describe'] },
          ],
        },
      ],
    },
  },
  prettier,
);
