const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;

const isRow = (member: [key: string, value: unknown]): member is [string, object] =>
  /^\d+$/.test(member[0]) && isObject(member[1]);

/**
 * Names a row that lacks what all others beside it have, such as one that was just added: there the fault lies when
 * nobody can read a table. Nothing when there is none.
 */
export function gapIn(value: unknown, place = ''): string | undefined {
  if (!isObject(value)) return undefined;
  const members = Object.entries(value);
  const rows = members.filter(isRow);
  const columns = new Set(rows.flatMap(([, row]) => Object.keys(row)));
  for (const [index, row] of rows.length > 2 ? rows : []) {
    const others = rows.filter(([, other]) => other !== row);
    const missing = [...columns].filter(
      (column) => !Object.hasOwn(row, column) && others.every(([, other]) => Object.hasOwn(other, column)),
    );
    if (missing.length > 0) return `${place}/${index} has no "${missing.join('", "')}"`;
  }
  for (const [key, member] of members) {
    const gap = gapIn(member, `${place}/${key}`);
    if (gap) return gap;
  }
  return undefined;
}

/** Names a member that a former table had and this one lacks. Nothing when there is none. */
export function lostIn(former: unknown, value: unknown, place = ''): string | undefined {
  if (!isObject(former) || !isObject(value)) return undefined;
  for (const [key, member] of Object.entries(former)) {
    if (!Object.hasOwn(value, key)) return `${place}/${key} is missing`;
    const lost = lostIn(member, Reflect.get(value, key), `${place}/${key}`);
    if (lost) return lost;
  }
  return undefined;
}
