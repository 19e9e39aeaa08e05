import { QvStringByteLength } from '@/records/codec';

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
