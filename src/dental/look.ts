/** The dentist's three usual colours. */
export const swatches = [
  { name: 'hitam', colour: '#000' },
  { name: 'hijau', colour: '#00c549' },
  { name: 'merah muda', colour: '#ed859a' },
];
/** Lines, symbols and the ground of a drawn tooth. */
export const ink = '#000';
export const blank = '#fff';

/** Two rows of hues, each of which has shades, and one row of pure colours. */
export const hues = [
  ['#f50057', '#db0A5b', '#c51162', '#9c27b0', '#673ab7', '#4b77be', '#2196f3', '#03a9f4', '#00bcd4', '#1bbc9b'],
  ['#009688', '#4caf50', '#8bc34a', '#cddc39', '#ffeb3b', '#ffc107', '#ff9800', '#ff5722', '#f44336', '#e00032'],
];
export const pureColours = ['#000000', '#0000ff', '#00ff00', '#00ffa5', '#00ffff', '#ff0000', '#ff00ff', '#ffa500', '#ffff00', '#ffffff'];
export const firstHue = '#f50057';

/** A place for a photo, and one whose turn hasn't come. */
export const photoGround = '#d6eaf8';
export const lockedGround = '#f7f7f7';
export const lockedIcon = '#808080';
