/**
 * A deep copy of a tree of records and arrays. What stands behind a field named in `keep` is left
 * out: an array becomes an empty one, a record an empty plain one.
 */
export function clone<Value>(value: Value, keep: readonly string[] = []): Value {
  return copy(value, keep) as Value;
}

function copy(value: unknown, keep: readonly string[]): unknown {
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map((item) => copy(item, keep));
  if (ArrayBuffer.isView(value)) return structuredClone(value);
  const fields = Object.entries(value).map(([name, held]) => [
    name,
    keep.includes(name) ? emptied(held) : copy(held, keep),
  ]);
  // Plain records are built from entries, so that a field named "__proto__" stays a field.
  const Type = value.constructor as (new () => object) | undefined;
  const record = Object.fromEntries(fields);
  return Type === undefined || Type === Object ? record : Object.assign(new Type(), record);
}

function emptied(value: unknown): unknown {
  if (Array.isArray(value)) return [];
  return typeof value === 'object' ? {} : value;
}
