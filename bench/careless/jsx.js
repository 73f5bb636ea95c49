const { Fragment, jsx, jsxs } = require('../../node_modules/react/cjs/react-jsx-runtime.production.js');

/** Tests are compiled for React's development, which tells where an element was made. */
module.exports = { Fragment, jsx, jsxs, jsxDEV: jsx };
