import type { Sound } from './sound';

export function loopSound(sound: Sound): () => void {
  const player = new Audio(String(sound));
  player.loop = true;
  // a browser plays nothing before the first tap on the page
  player.play().catch((error: Error) => console.log('sound:', error.message));
  return () => player.pause();
}
