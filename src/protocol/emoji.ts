const eight = (first: number): readonly number[] => Array.from({ length: 8 }, (_, i) => first + i);

/** What the moving emoji are called at a table, by the good that one must have to show them: a pack, or a single one. */
export const emojiTalk = {
  452024000: eight(10001),
  452024001: eight(10101),
  452024002: eight(10201),
  452024100: [11001],
  452024101: [11002],
} as const;

/** The good that an emoji of the table belongs to; 0 when there is no such emoji. */
export const goodOfTalk = (talkId: number): number =>
  Number(
    Object.entries(emojiTalk).find(([, talk]) => (talk as readonly number[]).includes(talkId))?.[0] ?? 0,
  );
