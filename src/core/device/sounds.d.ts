declare module '*.mp3' {
  const sound: import('./sound').Sound;
  export default sound;
}
