/** The emoji that everybody has, by the numbers that players send. The first eight are said at the table, too. */
export const FACES = [
  ...['bang', 'ziya', 'zhuakuang', 'haqian', 'touxiao', 'bishi', 'ku', 'kanren', 'daku'],
  ...['deyi', 'ye', 'xiaoku', 'aixin', 'feiwen', 'jingya', 'guzhang', 'jiayou', 'baituo'],
] as const;

/** The picture of such an emoji; none for a number that there is not. */
export const faceFrame = (index: number): string => (FACES[index] ? `emoji/${FACES[index]}` : '');
