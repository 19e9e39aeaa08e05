/** The names that `typeOf` gives to plain values. */
export const jsType = {
  number: 'number',
  boolean: 'boolean',
  string: 'string',
  array: 'array',
  undefined: 'undefined',
} as const;

const named = new Set(['null', 'array', 'regexp', 'date', 'error']);

/** The kind of a value, as in "string", "array" or "date"; "object" for any other object. */
export function typeOf(value: unknown): string {
  if (typeof value !== 'object') return typeof value;
  const kind = Object.prototype.toString.call(value).slice('[object '.length, -1).toLowerCase();
  return named.has(kind) ? kind : 'object';
}
