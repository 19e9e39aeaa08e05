export const Base64 = {
  /** The UTF-8 text behind a Base64 text; absent when it is none. */
  decode(text: string): string | undefined {
    try {
      return new TextDecoder().decode(Uint8Array.from(atob(text), (char) => char.charCodeAt(0)));
    } catch {
      return undefined;
    }
  },
};
