import { mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import type { Archive, Log } from './log';

/** How many bytes are kept. A short text takes as much room as one of the least size, so that there are never too many. */
const ROOM = 200_000_000;
const LEAST = 1_000_000;

/** Keeps each text in a file of its own. When there is no room, whoever has sent most loses his oldest. */
export function archiveIn(folder: string, log: Log): Archive {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  let count = 0;
  const tidy = () => {
    let used = 0;
    const bySender = new Map<string, { name: string; size: number }[]>();
    for (const name of readdirSync(folder).sort()) {
      const size = Math.max(LEAST, statSync(path.join(folder, name)).size);
      const sender = name.split('_')[2] ?? '';
      bySender.set(sender, [...(bySender.get(sender) ?? []), { name, size }]);
      used += size;
    }
    const sizeOf = (files: { size: number }[]) => files.reduce((sum, { size }) => sum + size, 0);
    while (used > ROOM) {
      const [most = []] = [...bySender.values()].sort((one, other) => sizeOf(other) - sizeOf(one));
      const oldest = most.shift();
      if (!oldest) return;
      rmSync(path.join(folder, oldest.name));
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
      tidy();
    } catch (error) {
      log('error', `${name} is not kept: ${error}`);
    }
  };
  const forget = (uin: number) => {
    const ofHim = new RegExp(`-(of|about)-${uin}[-.]`);
    for (const name of readdirSync(folder)) if (ofHim.test(name)) rmSync(path.join(folder, name));
  };
  return { keep, forget };
}
