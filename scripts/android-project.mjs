/** What a phone alone would show to be wrong in the project that `expo prebuild` has written. */
import { execSync } from 'node:child_process';
import fs from 'node:fs';

const read = (file) => fs.readFileSync(`android/app/src/main/${file}`, 'utf8');
const manifest = read('AndroidManifest.xml');
const [, changes = ''] = /android:configChanges="([^"]*)"/.exec(manifest) ?? [];
const [, ground] = /name="Theme\.App\.SplashScreen"[^]*?"android:windowBackground">@color\/(\w+)/.exec(read('res/values/styles.xml')) ?? [];
const asked = [...fs.readFileSync('src/core/device/permissionTable.ts', 'utf8').matchAll(/\| '(\w+)'/g)].map(([, name]) => name);

const holds = {
  'a turned phone, or a scanner that connects, leaves the app open': ['orientation', 'screenSize', 'keyboard', 'navigation'].every((one) =>
    changes.split('|').includes(one),
  ),
  'the start shows a plain ground': read('res/values/colors.xml').includes(`name="${ground}"`),
  'what the app asks the user for is in the manifest': asked.every((name) =>
    new RegExp(`"android.permission.${name}"(?![^>]*"remove")`).test(manifest),
  ),
  'requests go out once, and answers come whole': execSync('npx expo-modules-autolinking resolve -p android --json').includes(
    'OnceAndWholePackage',
  ),
};
const wrong = Object.keys(holds).filter((name) => !holds[name]);
console.log(wrong.length ? `Doesn't hold: ${wrong.join('; ')}` : 'The Android project is as it should be.');
process.exit(wrong.length ? 1 : 0);
