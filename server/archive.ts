import { mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import type { Archive, Log } from './log';

/** How many bytes are kept. A short text takes as much room as one of the least size, so that there are never too many. */
const ROOM = 200_000_000;
const LEAST = 50_000;

interface Kept {
  name: string;
  sender: string;
  size: number;
}

const keptOf = (name: string, size: number): Kept => ({
  name,
  sender: name.split('_')[2] ?? '',
  size: Math.max(LEAST, size),
});

/** Keeps each text in a file of its own. When there is no room, whoever has sent most loses his oldest. */
export function archiveIn(folder: string, log: Log): Archive {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  let count = 0;
  /** The oldest first. Nobody is served while thousands of files are looked at. */
  let files = readdirSync(folder)
    .sort()
    .map((name) => keptOf(name, statSync(path.join(folder, name)).size));
  const drop = (file: Kept) => {
    // The operator may have tidied up himself.
    rmSync(path.join(folder, file.name), { force: true });
    files = files.filter((other) => other !== file);
  };
  const tidy = () => {
    for (let used = files.reduce((sum, { size }) => sum + size, 0); used > ROOM; ) {
      const sizes = new Map<string, number>();
      for (const { sender, size } of files) sizes.set(sender, (sizes.get(sender) ?? 0) + size);
      const most = Math.max(...sizes.values());
      const oldest = files.find(({ sender }) => sizes.get(sender) === most);
      if (!oldest) return;
      drop(oldest);
      used -= oldest.size;
    }
  };
  const keep = (label: string, text: string, address: string) => {
    const time = new Date().toISOString().replace(/[:.]/g, '-');
    const number = String(count++).padStart(4, '0');
    const [sender, what] = [address, label].map((part) => part.replace(/[^\w-]+/g, '-'));
    const name = `${time}_${number}_${sender}_${what}.txt`;
    try {
      writeFileSync(path.join(folder, name), text, { mode: 0o600 });
      files.push(keptOf(name, Buffer.byteLength(text)));
      tidy();
    } catch (error) {
      log('error', `${name} is not kept: ${error}`);
    }
  };
  const forget = (uin: number) => {
    const ofHim = new RegExp(`-(of|about)-${uin}[-.]`);
    for (const file of files.filter(({ name }) => ofHim.test(name))) drop(file);
  };
  return { keep, forget };
}
