const fs = require('node:fs');
const path = require('node:path');

const STAGES = ['master', 'masterrilis', 'db57', 'release', 'develop', 'local'];

/**
 * The settings of one build stage, from stages/<stage>.json. Every file has the form of local.json; a key that is
 * missing, unknown or of another kind stops the build with a sentence that names it.
 */
function readStage(stage, folder = __dirname) {
  if (!STAGES.includes(stage)) throw new Error(`Unknown build stage "${stage}": STAGE is one of ${STAGES.join(', ')}.`);
  const read = (name) => {
    const file = path.join(folder, `${name}.json`);
    if (!fs.existsSync(file))
      throw new Error(`The build stage "${name}" needs its settings in stages/${name}.json, in the form of stages/local.json.`);
    return JSON.parse(fs.readFileSync(file, 'utf8'));
  };
  const settings = read(stage);
  compare(settings, read('local'), `stages/${stage}.json`, '');
  if (settings.stage !== stage) throw new Error(`stages/${stage}.json: "stage" must be "${stage}", not "${settings.stage}".`);
  if (stage === 'master') {
    refusePlain(settings, '');
    if (!process.env.ANDROID_KEYSTORE)
      throw new Error('The build stage "master" needs the release key: set ANDROID_KEYSTORE, see README.md.');
  }
  return settings;
}

/** Everything but the chat server, which speaks nothing else, is asked over a secure connection. */
function refusePlain(settings, at) {
  for (const [key, value] of Object.entries(settings)) {
    const name = `${at}${key}`;
    if (typeof value === 'object') refusePlain(value, `${name}.`);
    else if (name !== 'GET_GRAPH_PASRO_SERVER' && /^(http|ws):/i.test(value))
      throw new Error(`stages/master.json: "${name}" must be a secure address.`);
  }
}

function compare(given, form, file, at) {
  for (const key of Object.keys(given)) {
    if (!(key in form)) throw new Error(`${file}: unknown key "${at}${key}".`);
  }
  for (const [key, example] of Object.entries(form)) {
    const name = `${at}${key}`;
    const value = given[key];
    if (value === undefined) throw new Error(`${file}: the key "${name}" is missing.`);
    if (value === null || typeof value !== typeof example)
      throw new Error(`${file}: "${name}" must be a ${typeof example === 'string' ? 'text' : 'record'}.`);
    // a stage without storage for a purpose says so with an empty record
    const noStorage = key === 'config' && Object.keys(value).length === 0;
    if (typeof example === 'object' && !noStorage) compare(value, example, file, `${name}.`);
  }
}

/**
 * Keys of services that no feature asks yet. They stay out of the package, and the app's source can't name them: the first
 * feature that needs one takes it out of this list and adds it to src/core/stage/config.ts.
 */
const unused = /** @type {const} */ (['ONESIGNAL_API_KEY']);

module.exports = { readStage, unused };
