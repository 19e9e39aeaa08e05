export type Values = Readonly<Record<string, string | number>>;

const MARK = /%?\{(\w+)\}/g;

/** What a text says by itself. */
export const withoutMarks = (text: string) => text.replace(MARK, '');

/** Puts values in place of the marks "{name}" and "%{name}". A value stands as it is, and unknown marks stay. */
export function fill(text: string, values: Values): string {
  return text.replace(MARK, (mark, name) => (Object.hasOwn(values, name) ? String(values[name]) : mark));
}
