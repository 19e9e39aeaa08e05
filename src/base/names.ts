/** Letters and signs that show nothing. */
const UNSEEN = /[\u115f\u1160\u2800\u3164\uffa0]/g;
const SEEN = /[\p{L}\p{N}\p{P}\p{S}]/u;

/** What a player may be called: on one line, and without blanks around it. Empty when nothing of it is to be seen. */
export function nameFrom(text: string): string {
  const name = text.replace(/\p{Cc}/gu, '').trim();
  return SEEN.test(name.replace(UNSEEN, '')) ? name : '';
}
