import { act } from '@testing-library/react-native';

import { loopSound } from './sound';

const mockPlayer = {
  loop: false,
  playing: false,
  play: () => (mockPlayer.playing = true),
  pause: () => (mockPlayer.playing = false),
  // as Android does it
  remove: () => {},
  release: () => {},
};
jest.mock('expo-audio', () => ({ createAudioPlayer: () => mockPlayer, setAudioModeAsync: async () => {} }));

test('a bell that is silenced rings no more', async () => {
  const silence = loopSound('bell.mp3');
  await act(async () => {});
  expect(mockPlayer.playing).toBe(true);
  silence();
  expect(mockPlayer.playing).toBe(false);
});
