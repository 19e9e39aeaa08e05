// The colours that the whole game is drawn with.

/** Candy colours, each as [light, main, dark, deep]: upper edge, face, lip, outline. */
export const COLOURS = {
  red: ['#ff8f8f', '#f0384b', '#a5122c', '#5c0a1c'],
  green: ['#8df0a2', '#25b85a', '#0c7a38', '#054a21'],
  yellow: ['#ffe98a', '#ffb800', '#b86e00', '#6a3a00'],
  blue: ['#8fd0ff', '#2a86f5', '#1450a8', '#0b2f6b'],
  purple: ['#d3a6ff', '#8f4be8', '#56229c', '#311062'],
  orange: ['#ffc08a', '#ff7a1a', '#b34700', '#652600'],
  grey: ['#e9e5f5', '#bdb5d6', '#8a80ad', '#564d7a'], // disabled
};
/** The colours of the seats. They differ in lightness too, so that nobody takes one for another who sees red and green alike. */
export const SEAT_COLOURS = {
  yellow: ['#fff2a3', '#ffd21f', '#c48400', '#6b4000'],
  green: ['#a2f5cf', '#2bc98a', '#08845a', '#034a33'],
  orange: ['#ffc08f', '#f4700f', '#a83f00', '#5c2200'],
  blue: ['#a3d8ff', '#2f9bff', '#1259b8', '#0a2f70'],
  red: ['#ff8d9c', '#cf1538', '#860a24', '#4a0414'],
  purple: ['#c99bff', '#6f22c4', '#43107e', '#240650'],
};
export const SEATS = ['blue', 'red', 'green', 'yellow', 'purple', 'orange'];

/** Colours of surfaces and texts. */
export const INK = {
  white: '#ffffff', cream: '#fff5e1', sand: '#f3e2c4', line: '#dcc49c', text: '#38206e', soft: '#6a548e', gold: '#ffd34d',
  mist: '#d9ccff', lilac: '#9a74ff', frame: '#7a4df0', violet: '#5a33d6', shade: '#4a27bd', well: '#2b1670', deep: '#2e1678', night: '#1d0d52',
};
/** The ground's own colour, in the form of a candy colour. */
export const VIOLET = [INK.lilac, INK.frame, INK.shade, INK.deep];

/** The sign of each seat colour, about 20 units wide: it tells the colour to those who cannot see it. */
export const SIGNS = {
  green: 'M9-9.5C10.5 3 4 9-3.5 7.2L3.5-3.5-6.8 4C-8.5-3-3-10 9-9.5z', // leaf
  yellow: 'M3-10L-7 2h5.5L-3 10 7-2.5H1z', // bolt
  blue: 'M0-10C4.5-4 7.3-.6 7.3 2.9a7.3 7.3 0 0 1-14.6 0C-7.3-.6-4.5-4 0-10z', // drop
  red: 'M0 9C-5 5-9.5 1.5-9.5-3A5 5 0 0 1 0-5.2 5 5 0 0 1 9.5-3C9.5 1.5 5 5 0 9z', // heart
  orange: 'M0-5.4A5.4 5.4 0 1 1 0 5.4 5.4 5.4 0 1 1 0-5.4zM-1.8-7h3.6L0-10.6zM7-1.8v3.6L10.6 0zM-1.8 7h3.6L0 10.6zM-7-1.8v3.6L-10.6 0zM3.7-6.2L6.2-3.7 7.5-7.5zM6.2 3.7L3.7 6.2 7.5 7.5zM-3.7 6.2L-6.2 3.7-7.5 7.5zM-6.2-3.7L-3.7-6.2-7.5-7.5z', // sun
  purple: 'M3.5-9.3A9.6 9.6 0 1 0 9.3 3.8 8 8 0 0 1 3.5-9.3z', // moon
};

/** The colour between two others: 0 gives the first, 1 the second. */
export function mix(first, second, part) {
  const channel = (i) => Math.round(parseInt(first.slice(i, i + 2), 16) * (1 - part) + parseInt(second.slice(i, i + 2), 16) * part);
  return `#${[1, 3, 5].map((i) => channel(i).toString(16).padStart(2, '0')).join('')}`;
}
