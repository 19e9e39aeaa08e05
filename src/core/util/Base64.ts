import { byteToString } from './bytes';

export const Base64 = {
  /** The text behind a Base64 text; absent when it is none. Halves of a character may be written by themselves. */
  decode(text: string): string | undefined {
    try {
      return byteToString(Uint8Array.from(atob(text), (char) => char.charCodeAt(0)));
    } catch {
      return undefined;
    }
  },
};
