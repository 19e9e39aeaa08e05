// Programs of the General MIDI sound bank. Its glockenspiel is left out: it rings out of tune.
export const CELESTA = 8, MUSIC_BOX = 10, VIBRAPHONE = 11, MARIMBA = 12, XYLOPHONE = 13;
export const GUITAR = 24, MUTED_GUITAR = 28, BASS = 32, PIZZICATO = 45, HARP = 46, TIMPANI = 47, STRINGS = 48, VOICES = 53;
export const MUTED_TRUMPET = 59, BRASS = 61, BASSOON = 70, CLARINET = 71, FLUTE = 73, OCARINA = 79, KALIMBA = 108, STEEL_DRUMS = 114, WOODBLOCK = 115;
/** The drum kit: its keys are drums. */
export const DRUMS = 'drums';
export const KICK = 36, STICK = 37, CLAP = 39, SOFT_CRASH = 57, TAMBOURINE = 54, SHAKER = 70, TRIANGLE = 81;
