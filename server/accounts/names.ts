import { nameFrom } from '@/base/names';
import { QvStringByteLength } from '@/records/codec';

const LONGEST = { letters: 60, bytes: 127 };
const letters = new Intl.Segmenter();

/** As much of a name as a message of so many bytes can hold, without half a letter at its end. */
export function fitName(name: string, mostBytes: number): string {
  let fitting = '';
  for (const { segment } of letters.segment(name)) {
    if (QvStringByteLength(fitting + segment) > mostBytes) break;
    fitting += segment;
  }
  return fitting.trim();
}

/** A name as others may be shown it, whoever has told it: the player, his game or his host. */
export const shownName = (text: string): string =>
  fitName([...nameFrom(text)].slice(0, LONGEST.letters).join(''), LONGEST.bytes);
