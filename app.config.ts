import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, withAndroidManifest, withAndroidStyles, withAppBuildGradle, withDangerousMod } from 'expo/config-plugins';

import { readStage, unused } from './stages/read-stage';

const stage = readStage(process.env.STAGE || 'local');
const settings = Object.fromEntries(Object.entries(stage).filter(([key]) => !unused.some((one) => one === key)));
const isProduction = stage.stage === 'master';

/** Where a phone in the same network finds this machine, and the development back office on it. */
const machine = Object.values(os.networkInterfaces())
  .flat()
  .find((address) => address?.family === 'IPv4' && !address.internal)?.address;

/** Android 10 alone needs this to save into the download folder. */
const withDownloadFolder = (config: ExpoConfig) =>
  withAndroidManifest(config, ({ modResults, ...rest }) => {
    AndroidConfig.Manifest.getMainApplicationOrThrow(modResults).$['android:requestLegacyExternalStorage'] = 'true';
    return { modResults, ...rest };
  });

/** A scanner or keyboard that connects, or wakes up, changes the phone's `navigation`: Android would begin the app anew. */
const withScanners = (config: ExpoConfig) =>
  withAndroidManifest(config, ({ modResults, ...rest }) => {
    AndroidConfig.Manifest.getMainActivityOrThrow(modResults).$['android:configChanges'] += '|navigation';
    return { modResults, ...rest };
  });

/** Until the app draws, the template shows a drawing aid of its own. */
const withPlainStart = (config: ExpoConfig) =>
  withAndroidStyles(config, ({ modResults, ...rest }) => {
    const parent = { name: 'Theme.App.SplashScreen', parent: 'AppTheme' };
    const ground = { add: true, parent, name: 'android:windowBackground', value: '@color/splashscreen_background' };
    return { modResults: AndroidConfig.Styles.assignStylesValue(modResults, ground), ...rest };
  });

/** Signs release builds with the key that the environment names; without one they get the template's, which anybody has. */
const withReleaseKey = (config: ExpoConfig) =>
  withAppBuildGradle(config, ({ modResults, ...rest }) => {
    const replace = (text: string, by: string) => {
      if (!modResults.contents.includes(text)) throw new Error(`android/app/build.gradle has no "${text}" any more.`);
      modResults.contents = modResults.contents.replace(text, by);
    };
    const release = `
        if (System.getenv('ANDROID_KEYSTORE')) release {
            storeFile file(System.getenv('ANDROID_KEYSTORE'))
            storePassword System.getenv('ANDROID_KEYSTORE_PASSWORD')
            keyAlias System.getenv('ANDROID_KEY_ALIAS')
            keyPassword System.getenv('ANDROID_KEY_PASSWORD')
        }`;
    replace('signingConfigs {', `signingConfigs {${release}`);
    const [template = ''] = /release \{[^}]*signingConfig signingConfigs\.debug/.exec(modResults.contents) ?? ['the release build type'];
    replace(template, template.replace('signingConfigs.debug', "signingConfigs.findByName('release') ?: signingConfigs.debug"));
    return { modResults, ...rest };
  });

/** A build takes the folder android/ as it finds it: the map's key and the rules for plain connections would be those of another stage. */
const withStage = (config: ExpoConfig) =>
  withAppBuildGradle(config, ({ modResults, ...rest }) => {
    modResults.contents += `
if ((System.getenv('STAGE') ?: 'local') != '${stage.stage}') {
    throw new GradleException("The folder android was made for the stage ${stage.stage}. Delete it, and build again.")
}
`;
    return { modResults, ...rest };
  });

/** In production the phone refuses plain connections, but to the chat server, which speaks nothing else. */
const withSecureNetwork = (config: ExpoConfig) => {
  const chat = new URL(stage.GET_GRAPH_PASRO_SERVER).hostname;
  const rules = `<?xml version="1.0" encoding="utf-8"?>
<network-security-config>
  <base-config cleartextTrafficPermitted="false" />
  <domain-config cleartextTrafficPermitted="true"><domain>${chat}</domain></domain-config>
</network-security-config>
`;
  const written = withDangerousMod(config, [
    'android',
    (mod) => {
      const folder = path.join(mod.modRequest.platformProjectRoot, 'app/src/main/res/xml');
      fs.mkdirSync(folder, { recursive: true });
      fs.writeFileSync(path.join(folder, 'network_security_config.xml'), rules);
      return mod;
    },
  ]);
  return withAndroidManifest(written, ({ modResults, ...rest }) => {
    AndroidConfig.Manifest.getMainApplicationOrThrow(modResults).$['android:networkSecurityConfig'] = '@xml/network_security_config';
    return { modResults, ...rest };
  });
};

const config: ExpoConfig = {
  name: 'Ravika',
  slug: 'ravika',
  scheme: ['ravika', 'kora'],
  version: '1.0.0',
  orientation: 'default',
  platforms: ['android', 'web'],
  icon: './img/icon.png',
  android: {
    package: 'id.ravika.app',
    config: { googleMaps: { apiKey: stage.APIKEYGMAP } },
    versionCode: 1,
    adaptiveIcon: { foregroundImage: './img/icon.png', backgroundColor: '#3498DB' },
    permissions: [
      'CAMERA',
      'VIBRATE',
      'ACCESS_FINE_LOCATION',
      'BLUETOOTH_CONNECT',
      'BLUETOOTH_SCAN',
      'POST_NOTIFICATIONS',
      'READ_EXTERNAL_STORAGE',
      'WRITE_EXTERNAL_STORAGE',
    ],
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW', 'android.permission.READ_MEDIA_IMAGES'],
  },
  web: { bundler: 'metro', output: 'single', favicon: './img/icon.png' },
  plugins: [
    'expo-font',
    'expo-secure-store',
    ['expo-image-picker', { microphonePermission: false }],
    ['expo-camera', { microphonePermission: false, recordAudioAndroid: false }],
    ['expo-audio', { microphonePermission: false, recordAudioAndroid: false, enableBackgroundPlayback: false }],
    'expo-location',
    ['expo-build-properties', { android: { usesCleartextTraffic: !isProduction } }],
  ],
  extra: { settings, ...(stage.stage === 'local' && { machine }) },
};

export default [
  withDownloadFolder,
  withScanners,
  withPlainStart,
  withReleaseKey,
  withStage,
  ...(isProduction ? [withSecureNetwork] : []),
].reduce((done, plugin) => plugin(done), config);
