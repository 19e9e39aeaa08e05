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

/** Chooses between the forms of a text such as "{num} [card|cards]". */
export function getNumUint(count: number, text: string): string {
  const open = text.indexOf('[');
  const close = text.indexOf(']');
  if (open < 0 || close < 0) return text;
  const [one = '', many = ''] = text.slice(open + 1, close).split('|');
  return text.slice(0, open) + (count > 1 ? many : one) + text.slice(close + 1);
}
