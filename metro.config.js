const { createHash } = require('node:crypto');

const { getDefaultConfig } = require('expo/metro-config');

const { readStage } = require('./stages/read-stage');

const config = getDefaultConfig(__dirname);
// a module runs when something of it is first used: start-up costs what the first screen costs
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires: true, experimentalImportSupport: true } });
// what reads bar codes in a browser
config.resolver.assetExts.push('wasm');
// the signer's package has a part that loads by itself; nothing here needs it, and what the two shared would load before the start
const unused = '@smithy/core/event-streams';
config.resolver.resolveRequest = (context, name, platform) =>
  name === unused ? { type: 'empty' } : context.resolveRequest(context, name, platform);
// the stage's settings are written into the bundle: with other settings, nothing built before will do
config.cacheVersion = createHash('md5')
  .update(JSON.stringify(readStage(process.env.STAGE || 'local')))
  .digest('hex');
module.exports = config;
