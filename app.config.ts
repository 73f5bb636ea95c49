import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, withAndroidManifest } from 'expo/config-plugins';

import { readStage } from './stages/read-stage';

const stage = readStage(process.env.STAGE || 'local');

/** Android 10 alone needs this to save into the download folder. */
const withDownloadFolder = (config: ExpoConfig) =>
  withAndroidManifest(config, ({ modResults, ...rest }) => {
    AndroidConfig.Manifest.getMainApplicationOrThrow(modResults).$['android:requestLegacyExternalStorage'] = 'true';
    return { modResults, ...rest };
  });

const config: ExpoConfig = {
  name: 'Ravika',
  slug: 'ravika',
  scheme: ['ravika', 'kora'],
  version: '1.0.0',
  orientation: 'default',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'web'],
  icon: './img/icon.png',
  android: {
    package: 'id.ravika.app',
    versionCode: 1,
    adaptiveIcon: { foregroundImage: './img/icon.png', backgroundColor: '#3498DB' },
    permissions: [
      'CAMERA',
      'VIBRATE',
      'ACCESS_FINE_LOCATION',
      'BLUETOOTH_CONNECT',
      'BLUETOOTH_SCAN',
      'POST_NOTIFICATIONS',
      'READ_MEDIA_IMAGES',
      'READ_EXTERNAL_STORAGE',
      'WRITE_EXTERNAL_STORAGE',
    ],
  },
  web: { bundler: 'metro', output: 'single', favicon: './img/icon.png' },
  plugins: [
    'expo-font',
    'expo-secure-store',
    ['expo-image-picker', { microphonePermission: false }],
    ['expo-camera', { microphonePermission: false, recordAudioAndroid: false }],
    'expo-location',
    // the chat server speaks plain HTTP in production too, and pages may show plain content
    ['expo-build-properties', { android: { usesCleartextTraffic: true } }],
  ],
  extra: { settings: stage },
};

export default withDownloadFolder(config);
