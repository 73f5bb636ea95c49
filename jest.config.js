// the back office keeps Jakarta's time, as the flows do: a phone elsewhere would have another day for some hours
process.env.TZ = 'Asia/Jakarta';

// as with the flows, a second try tells a fault from a busy machine; `npm test` names who needed it
const setupFilesAfterEnv = ['<rootDir>/scripts/jest-retry.ts'];

const moduleNameMapper = {
  '^#/(.*)$': '<rootDir>/src/$1',
  '^#img/(.*)$': '<rootDir>/img/$1',
  '^@backoffice/(.*)$': '<rootDir>/backoffice/$1',
};

const app = {
  preset: 'jest-expo/android',
  setupFilesAfterEnv,
  moduleNameMapper,
  // translated for the phone's engine, which leaves more as it is: a quarter faster
  transform: { '\\.m?[jt]sx?$': ['babel-jest', { caller: { name: 'metro', bundler: 'jest', platform: 'android', engine: 'hermes' } }] },
  // everything that ships untranspiled modules goes through Babel
  transformIgnorePatterns: [
    '/node_modules/(?!(.pnpm|((jest-)?react-native|@react-native|@react-native-community|expo|@expo|@react-navigation|@shopify|@smithy|@aws-crypto|@point-of-sale|@apollo|firebase|@firebase|react-redux|@reduxjs|immer)(.*)))',
  ],
};

module.exports = {
  // the first render of a fresh clone translates the platform's modules
  testTimeout: 240_000,
  projects: [
    {
      ...app,
      displayName: 'app',
      testMatch: ['<rootDir>/src/**/*.test.{ts,tsx}', '<rootDir>/stages/*.test.ts'],
      setupFiles: ['<rootDir>/scripts/jest-setup.ts'],
    },
    {
      ...app,
      displayName: 'careless',
      // React as users have it: it takes a third of the time
      moduleNameMapper: {
        ...moduleNameMapper,
        '^react$': '<rootDir>/node_modules/react/cjs/react.production.js',
        '^react/jsx-(dev-)?runtime$': '<rootDir>/bench/careless/jsx.js',
        '^react-test-renderer$': '<rootDir>/node_modules/react-test-renderer/cjs/react-test-renderer.production.js',
        '^scheduler$': '<rootDir>/bench/careless/drawing.ts',
      },
      testMatch: ['<rootDir>/bench/careless/*.test.ts'],
      setupFiles: ['<rootDir>/scripts/jest-setup.ts', '<rootDir>/bench/careless/setup.ts'],
    },
    {
      displayName: 'backoffice',
      testEnvironment: 'node',
      setupFilesAfterEnv,
      testMatch: ['<rootDir>/backoffice/**/*.test.ts'],
      moduleNameMapper,
      transform: { '\\.[jt]sx?$': 'babel-jest' },
    },
  ],
};
