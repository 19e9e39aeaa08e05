type Values = Readonly<Record<string, string | number>>;

let lookUp = (key: string, _values?: Values): string => key;

/** The text of a language key in the player's language, with the values in place of its marks. */
export function textOf(key: string, values?: Values): string {
  return lookUp(key, values);
}

/** The texts are a feature of their own; it hands in its look-up here. */
export function provideTexts(look: typeof lookUp): void {
  lookUp = look;
}
