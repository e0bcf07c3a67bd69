import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

/** Layers, highest first. A layer may import those after it, but `host` must not import `src`. */
const LAYERS = ['host', 'src', 'vesk-front', 'vesk-contracts', 'vesk-common', 'dalo', 'qor', 'vesk-back'];
const ALIASES = { src: '@app', qor: '@qor', dalo: '@dalo' };

const forbidden = (layer) => (layer === 'host' ? ['src'] : LAYERS.slice(0, LAYERS.indexOf(layer)));

const SYNTAX = [
  {
    selector:
      'ImportSpecifier[imported.name=/^(CurrencyPipe|DatePipe|DecimalPipe|format(Currency|Number))$/]',
    message: 'Use valueText or VALUES, so that values of one kind look the same on every screen.',
  },
  {
    selector: 'ImportDeclaration[source.value=/^@qor/] > ImportSpecifier[imported.name="staysOpen"]',
    message: 'Use Sending, which keeps the dialog open and reports only what the server has answered.',
  },
  {
    selector: 'ImportDeclaration[source.value="rxjs"] > ImportSpecifier[imported.name="timeout"]',
    message:
      'Calls without an answer already fail after CALL_TIMEOUT. To limit anything else, disable this rule there and say why.',
  },
  {
    selector: 'MemberExpression[property.name="randomUUID"]',
    message: 'Use uuidv4, because randomUUID is missing on pages without HTTPS.',
  },
  {
    selector:
      'PropertyDefinition[key.name=/[$]$/] > CallExpression:matches([callee.name="input"], [callee.object.name="input"]):not(:has(TSTypeReference[typeName.name=/^(LoadedInput|Observable)$/]))',
    message:
      'Web pages may pass an observable to an input whose name ends in "$": use the type LoadedInput and the transform toLoadedValue.',
  },
];

const STORAGES = ['localStorage', 'sessionStorage'].map((name) => ({
  name,
  message: 'Use deviceStorage or tabStorage, because this throws in a sandboxed page and when it is full.',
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
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      '@typescript-eslint/no-empty-function': 'off',
      // Outputs keep their names, because web pages that embed the widgets use them.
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
          selector: 'ImportDeclaration[source.value=/for-other-programs|vyx-grid/]',
          message:
            'Only other programs use these files. Use @qor/grid for vyx-grid, and move other files out of for-other-programs first.',
        },
      ],
    },
  },
  { files: ['vesk-common/src/lib/pipes/**'], rules: { 'no-restricted-syntax': 'off' } },
  {
    files: ['**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/button-has-type': 'error',
      'no-restricted-syntax': [
        'error',
        {
          selector: '[name="type"][value="number"], [name="type"] [value="number"]',
          message:
            "Use qorNumber, because a number field drops text that it can't read and changes with the mouse wheel.",
        },
        {
          selector:
            '[name="class"][value=/(^| )(alert|badge|box|button|card|content|figure|file|label|message|panel|row|table)( |$)/]',
          message:
            'Use another name, because web sites may use a CSS framework that has styles for this class.',
        },
        {
          selector: 'ForLoopBlock > :matches(BoundText, Text[value=/\\S/]):first-child',
          message:
            'Put the text into an element, because Angular cannot add a row before a text that the browser has translated.',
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
              message: `"${layer}" must not import "${other}": see LAYERS in eslint.config.mjs.`,
            })),
            layer === 'host'
              ? {
                  regex: '^@(vesk|qor|dalo)(?!.*/public-api$)',
                  message: "Web pages import only a library's public-api.",
                }
              : {
                  regex: '^@vesk-common/(auth|utils)$|/public-api$',
                  message: 'Import the file itself: this entry is for web pages and loads the whole library.',
                },
          ],
        },
      ],
    },
  })),
  {
    files: ['host/samples/**/*.ts', 'host/widget*.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              regex: '^@(vesk|qor|dalo)(?!.*/start/public-api$)',
              allowTypeImports: true,
              message:
                "Use vesk-front's start/public-api, because each widget's page loads this file, and any other entry loads a whole library.",
            },
          ],
        },
      ],
    },
  },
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
