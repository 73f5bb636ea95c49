export const vibrate = (milliseconds = 250) => void navigator.vibrate?.(milliseconds);

let beat: ReturnType<typeof setInterval> | undefined;

export function startVibration() {
  stopVibration();
  const once = () => void navigator.vibrate?.([0, 500, 1000]);
  once();
  beat = setInterval(once, 3000);
}

export function stopVibration() {
  clearInterval(beat);
  navigator.vibrate?.(0);
}
