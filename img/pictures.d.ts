declare module '#img/*' {
  const source: import('react-native').ImageSourcePropType;
  export default source;
}
