import { createAudioPlayer, setAudioModeAsync } from 'expo-audio';

/** A sound of the app's own: import sound from './bell.mp3' */
export type Sound = number | string;

/** Plays a sound over and over, also on a phone that is silent. Gives the end of it. */
export function loopSound(sound: Sound): () => void {
  const player = createAudioPlayer(sound);
  player.loop = true;
  let wanted = true;
  setAudioModeAsync({ playsInSilentMode: true, shouldPlayInBackground: true, interruptionMode: 'duckOthers' })
    .catch((error: Error) => console.log('sound:', error.message))
    .finally(() => {
      // it may be gone by now
      if (wanted) player.play();
    });
  return () => {
    wanted = false;
    // a phone only forgets a player that is removed, and lets it play on
    player.pause();
    player.remove();
    player.release();
  };
}
