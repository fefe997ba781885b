import js from '@eslint/js';
import { defineConfig, globalIgnores } from 'eslint/config';
import tseslint from 'typescript-eslint';

const ionic = {
  regex: '^@ionic/angular(/standalone)?$',
  allowTypeImports: true,
  message: "Import from the part's own path, else all of Ionic lands in the first file.",
};
/** Which folders of screens each of them may use. */
const screens = {
  'sign-in': [],
  corp: [],
  work: [],
  ops: [],
  device: ['work'],
  warehouse: ['work'],
  personal: ['sign-in', 'corp'],
  home: ['sign-in', 'work', 'ops'],
};
const allScreens = Object.keys(screens);
/** The layers of `core`: each uses only those below it. */
const layers = [
  'start',
  'sending',
  'session',
  'records',
  'files',
  'inbox',
  'place',
  'server',
  'forms',
  'pages',
  'texts',
  'orders',
];

function knowsNothingOf(folder, above) {
  return {
    files: [`src/app/${folder}/**/*.ts`],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          patterns: [
            ionic,
            {
              regex: `^(\\.\\./)+(${above.join('|')})/`,
              message: `${folder} doesn't know this folder.`,
            },
          ],
        },
      ],
    },
  };
}

export default defineConfig([
  globalIgnores(['.angular', 'android', 'dist', 'ios', 'test-results']),
  js.configs.recommended,
  tseslint.configs.strict,
  {
    languageOptions: { globals: { process: 'readonly', console: 'readonly', URL: 'readonly' } },
    rules: {
      '@typescript-eslint/no-restricted-imports': ['error', { patterns: [ionic] }],
      '@typescript-eslint/no-extraneous-class': 'off',
      '@typescript-eslint/unified-signatures': 'off',
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', varsIgnorePattern: '^_' },
      ],
      '@typescript-eslint/no-invalid-void-type': 'off',
      'no-empty-pattern': 'off',
    },
  },
  knowsNothingOf('platform', ['core', 'shared', ...allScreens]),
  ...layers.map((layer, index) =>
    knowsNothingOf(`core/${layer}`, ['shared', ...allScreens, ...layers.slice(0, index)]),
  ),
  knowsNothingOf('shared', allScreens),
  ...Object.entries(screens).map(([folder, used]) =>
    knowsNothingOf(
      folder,
      allScreens.filter((other) => other !== folder && !used.includes(other)),
    ),
  ),
]);
