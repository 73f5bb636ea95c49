/** Who may import whom. */
module.exports = {
  forbidden: [
    { name: 'no-circles', severity: 'error', from: {}, to: { circular: true } },
    {
      // the root reducer holds every feature's slice
      name: 'core-knows-no-feature',
      severity: 'error',
      from: { path: '^src/core/', pathNot: '^src/core/store/store(\\.test)?\\.ts$' },
      to: { path: '^src/(?!core/)' },
    },
    { name: 'the-sale-comes-before-its-payment', severity: 'error', from: { path: '^src/sale/' }, to: { path: '^src/payment/' } },
    { name: 'only-the-app-knows-every-feature', severity: 'error', from: { path: '^src/(?!app/)' }, to: { path: '^src/app/' } },
    {
      name: 'app-does-not-import-the-back-office',
      severity: 'error',
      from: { path: '^src/', pathNot: '\\.test\\.' },
      to: { path: '^backoffice/' },
    },
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    exclude: { path: '\\.d\\.ts$' },
    tsConfig: { fileName: 'tsconfig.json' },
    tsPreCompilationDeps: false,
    enhancedResolveOptions: { extensions: ['.ts', '.tsx', '.js'] },
  },
};
