const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// a module runs when something of it is first used: start-up costs what the first screen costs
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires: true, experimentalImportSupport: true } });
module.exports = config;
