/** Signs that turn the direction of all that follows, also behind the text that they stand in. */
const DIRECTION = /[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/g;
const BREAKS = /[\p{Cc}\p{Zl}\p{Zp}]+/gu;
/** More marks on one letter than any language has: they pile up over other lines. */
const PILE = /(\p{M}{6})\p{M}+/gu;

/** What somebody says, as it can be shown anywhere: on one line, and nothing of it reaches beyond. */
export const plainLine = (text: string): string =>
  text.replace(DIRECTION, '').replace(BREAKS, ' ').replace(PILE, '$1');

/** Letters and signs that show nothing. */
const UNSEEN = /[\u115f\u1160\u2800\u3164\uffa0]/g;
const SEEN = /[\p{L}\p{N}\p{P}\p{S}]/u;

/** What a player may be called: on one line, and without blanks around it. Empty when nothing of it is to be seen. */
export function nameFrom(text: string): string {
  const name = plainLine(text.replace(/\p{Cc}/gu, '')).trim();
  return SEEN.test(name.replace(UNSEEN, '')) ? name : '';
}
