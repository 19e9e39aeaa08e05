import { readdirSync, statSync } from 'node:fs';
import path from 'node:path';

/** Tells, each time it is asked, whether a file or one in a folder has changed since it was asked last. */
export function changesOf(...places: string[]): () => boolean {
  const look = () => places.flatMap(filesIn).map((file) => `${file} ${statSync(file).mtimeMs}`);
  const see = () => {
    try {
      return look().join();
    } catch {
      return 'being replaced';
    }
  };
  let known = see();
  return () => {
    const now = see();
    const hasChanged = now !== known;
    known = now;
    return hasChanged;
  };
}

function filesIn(place: string): string[] {
  const found = statSync(place, { throwIfNoEntry: false });
  if (!found?.isDirectory()) return found ? [place] : [];
  return readdirSync(place).map((name) => path.join(place, name));
}
