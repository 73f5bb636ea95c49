import hooks from 'eslint-plugin-react-hooks';
import sorted from 'eslint-plugin-simple-import-sort';
import tseslint from 'typescript-eslint';

const ownLook =
  'Take it from look, font and shadow of core/ui/look; what is fixed for the screens of one feature has a name in its look.ts.';
const looks = [
  "Property[key.name='fontSize'][value.type!='Identifier']",
  "Property[key.name=/^border.*Radius$/] > Literal[raw!='0']",
  'Literal[value=/^(#([0-9a-f]{3,4}){1,2}|(rgb|hsl)a?\\(.*)$/i]',
  'Literal[value=/^(white|black|red|green|blue|orange|yellow|(light|dark|dim)?gr[ae]y)$/]',
];

/** A failed answer's own text in a message to the user. */
const english =
  "CallExpression[callee.name=/^(systemAlert|snack|warn|failed)/] MemberExpression[property.name='message'][object.property.name='error']";

/** A phone before Android 11 gives the first tap in it to the keyboard, also when there is none: a field has the focus, and that is all. */
const scrolls =
  "JSXOpeningElement[name.name=/^(ScrollView|FlatList|FlashList)$/]:not(:has(JSXAttribute[name.name='keyboardShouldPersistTaps']))";

export default tseslint.config(
  { ignores: ['node_modules', 'dist', 'build', 'android', '.expo', 'src/core/server/*.d.ts', 'test-results'] },
  {
    files: ['**/*.{ts,tsx}'],
    extends: [...tseslint.configs.recommended],
    plugins: { 'react-hooks': hooks, sorted },
    languageOptions: { parserOptions: { projectService: true } },
    rules: {
      // packages, the house, the same folder; a blank line between them
      'sorted/imports': ['error', { groups: [['^\\u0000'], ['^node:', '^'], ['^(#|@backoffice)'], ['^\\.']] }],
      'react-hooks/rules-of-hooks': 'error',
      'react-hooks/exhaustive-deps': 'error',
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      // an interface that others add to starts empty
      '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'always' }],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: 'react-native',
              importNames: ['Alert', 'BackHandler', 'Vibration', 'PermissionsAndroid', 'Platform', 'Linking'],
              message: 'Does nothing, or something else, in a browser: call the functions of core/device.',
            },
          ],
          patterns: [{ group: ['../*'], message: "Import other folders through the alias '#/'." }],
        },
      ],
    },
  },
  {
    // a screen is loaded when it is first opened
    files: ['src/**/routes.ts'],
    rules: { '@typescript-eslint/no-require-imports': 'off' },
  },
  // only a var can be declared by a package, too
  { files: ['**/*.d.ts'], rules: { 'no-var': 'off' } },
  // a test's fixture is handed on by a function named `use`
  { files: ['e2e/**'], rules: { 'react-hooks/rules-of-hooks': 'off' } },
  {
    files: ['src/core/device/**', 'backoffice/**', 'scripts/**', 'bench/**', '**/*.test.*', 'e2e/**', 'src/core/stage/settings.ts'],
    rules: { 'no-restricted-imports': 'off' },
  },
  {
    files: ['src/**'],
    // how a text is written on a picture says the page that asks for it
    ignores: ['src/core/ui/**', 'src/core/stage/theme.ts', 'src/**/look.ts', 'src/core/device/stamp*', '**/*.test.*'],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...looks.map((selector) => ({ selector, message: ownLook })),
        { selector: english, message: 'Browsers, phones and servers say it in English: tell people noAnswer of core/format/text.' },
        { selector: scrolls, message: 'Old phones lose the first tap in it without keyboardShouldPersistTaps="handled".' },
      ],
    },
  },
);
