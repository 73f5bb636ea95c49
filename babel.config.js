/** Tests have no bundle that import() could load from: there it is a require. */
const importByRequire = ({ template }) => ({
  visitor: {
    CallExpression(path) {
      const {
        callee,
        arguments: [file],
      } = path.node;
      if (callee.type === 'Import') path.replaceWith(template.expression.ast`Promise.resolve().then(() => require(${file}))`);
    },
  },
});

module.exports = (api) => {
  api.cache(true);
  return { presets: ['babel-preset-expo'], env: { test: { plugins: [importByRequire] } } };
};
