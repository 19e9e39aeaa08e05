export type Values = Readonly<Record<string, string | number>>;

/** Puts values in place of the marks "{name}" and "%{name}". A value stands as it is, and unknown marks stay. */
export function fill(text: string, values: Values): string {
  return text.replace(/%?\{(\w+)\}/g, (mark, name) =>
    Object.hasOwn(values, name) ? String(values[name]) : mark,
  );
}
