const isRow = (member: [key: string, value: unknown]): member is [string, object] =>
  /^\d+$/.test(member[0]) && typeof member[1] === 'object' && member[1] !== null;

/**
 * Names a row that lacks what all others beside it have, such as one that was just added: there the fault lies when
 * nobody can read a table. Nothing when there is none.
 */
export function gapIn(value: unknown, place = ''): string | undefined {
  if (typeof value !== 'object' || value === null) return undefined;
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
