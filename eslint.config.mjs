import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

/**
 * From the page and the app down to the layers that know nothing of them. A folder may import what stands after it,
 * but the page knows the libraries only.
 */
const LAYERS = ['host', 'src', 'vesk-front', 'vesk-contracts', 'vesk-common', 'dalo', 'qor', 'vesk-back'];
const ALIASES = { src: '@app', qor: '@qor', dalo: '@dalo' };

/** Which layers a layer must not import. */
const forbidden = (layer) => (layer === 'host' ? ['src'] : LAYERS.slice(0, LAYERS.indexOf(layer)));

/** What no file may write. */
const SYNTAX = [
  {
    selector:
      'ImportSpecifier[imported.name=/^(CurrencyPipe|DatePipe|DecimalPipe|format(Currency|Number))$/]',
    message: 'Each kind of value reads one way everywhere: use valueText or VALUES.',
  },
  {
    selector: 'ImportDeclaration[source.value=/^@qor/] > ImportSpecifier[imported.name="staysOpen"]',
    message: 'What is sent claims only what the server has said: use Sending.',
  },
  {
    selector: 'ImportDeclaration[source.value="rxjs"] > ImportSpecifier[imported.name="timeout"]',
    message:
      'A call without an answer ends by itself, after LONGEST_SILENCE. Say what else is measured, and allow it there.',
  },
  {
    selector: 'MemberExpression[property.name="randomUUID"]',
    message: 'Pages without a secure address have none: use uuidv4.',
  },
  {
    selector:
      'PropertyDefinition[key.name=/[$]$/] > CallExpression:matches([callee.name="input"], [callee.object.name="input"]):not(:has(TSTypeReference[typeName.name=/^(Given|Observable)$/]))',
    message: 'Pages may hand a stream to an input with such a name: take a Given, with asFollowed.',
  },
];

const STORAGES = ['localStorage', 'sessionStorage'].map((name) => ({
  name,
  message: 'Pages in a sandbox have none, and a full one throws: use deviceStorage or tabStorage.',
}));

export default tseslint.config(
  {
    ignores: [
      'dist',
      'dist-host',
      'node_modules',
      '.angular',
      'android',
      'ios',
      'playwright-report',
      'test-results',
    ],
  },
  {
    files: ['**/*.ts'],
    extends: [
      ...tseslint.configs.recommended,
      ...tseslint.configs.stylistic,
      ...angular.configs.tsRecommended,
    ],
    processor: angular.processInlineTemplates,
    rules: {
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@typescript-eslint/no-empty-function': 'off',
      // Selectors and outputs are fixed: pages that embed the widgets use them.
      '@angular-eslint/no-output-native': 'off',
      '@angular-eslint/no-output-on-prefix': 'off',
      '@angular-eslint/prefer-on-push-component-change-detection': 'error',
      'no-console': ['error', { allow: ['error', 'info', 'warn', 'debug'] }],
      'no-eval': 'error',
      'no-implied-eval': 'error',
      'no-new-func': 'error',
      'no-restricted-globals': ['error', ...STORAGES],
      'no-restricted-syntax': ['error', ...SYNTAX],
    },
  },
  {
    files: ['**/*.ts'],
    ignores: [
      '**/*.spec.ts',
      'vesk-common/src/lib/vesk-common.module.ts',
      'vesk-front/src/lib/adesione/vesk-contracts-front.module.ts',
    ],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...SYNTAX,
        {
          selector: 'ImportDeclaration[source.value=/for-other-programs/]',
          message: 'Nothing here uses what is kept for other programs: move it to where it belongs first.',
        },
      ],
    },
  },
  { files: ['vesk-common/src/lib/pipes/**'], rules: { 'no-restricted-syntax': 'off' } },
  {
    files: ['**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: '[name="type"][value="number"], [name="type"] [value="number"]',
          message: "A number field loses what it can't read and turns with the mouse wheel: use qorNumber.",
        },
      ],
    },
  },
  ...LAYERS.map((layer) => ({
    files: [`${layer}/**/*.ts`],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            ...forbidden(layer).map((other) => ({
              group: [
                `${ALIASES[other] ?? `@${other}`}/**`,
                `**/${other}/src/**`,
                ...(other === 'src' ? [] : [`@${other}-root/**`]),
              ],
              message: `"${layer}" must not know "${other}": imports point from the app down to the layers.`,
            })),
            layer === 'host'
              ? {
                  regex: '^@(vesk|qor|dalo)(?!.*/public-api$)',
                  message: "Pages know the libraries by their doors: import a library's public-api.",
                }
              : {
                  regex: '^@vesk-common/(auth|utils)$|/public-api$',
                  message:
                    'Import the file itself: this entry is for host pages and pulls in the whole library.',
                },
          ],
        },
      ],
    },
  })),
  {
    files: [
      '**/*.spec.ts',
      '**/testing/**',
      'e2e/**',
      'src/test-setup.ts',
      'vesk-common/src/lib/storage/browser-storage.ts',
    ],
    rules: { 'no-restricted-globals': 'off' },
  },
  { files: ['stand-in/**', 'e2e/**', 'scripts/**'], rules: { 'no-console': 'off' } },
);
