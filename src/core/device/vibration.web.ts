export const vibrate = (milliseconds = 250) => void navigator.vibrate?.(milliseconds);
