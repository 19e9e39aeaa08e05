export const RATE = 44100;
