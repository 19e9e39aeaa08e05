import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import type { Plugin } from 'vite';

/** Days for which the files of a release stay after it was replaced: phones keep a game open for long. */
const DAYS = 14;

/** Lists the files of former releases, and since when they are. The server reads it, too. */
const LIST = 'former.json';
/** Folders whose files are named by their content. */
const FOLDERS = ['code', 'assets'];

/** Keeps the files of former releases for a while: open games still ask for them. */
export function keepFormer(): Plugin {
  return {
    name: 'keep-former',
    apply: 'build',
    config: () => ({ build: { emptyOutDir: false } }),
    writeBundle({ dir = '' }, bundle) {
      const list = path.join(dir, LIST);
      const known: Record<string, number> = existsSync(list) ? JSON.parse(readFileSync(list, 'utf8')) : {};
      const now = Date.now();
      const former: typeof known = {};
      for (const file of FOLDERS.flatMap((folder) => filesIn(dir, folder))) {
        if (file in bundle) continue;
        const since = known[file] ?? now;
        if (now - since > DAYS * 86_400_000) rmSync(path.join(dir, file));
        else former[file] = since;
      }
      writeFileSync(list, JSON.stringify(former));
    },
  };
}

function filesIn(dir: string, folder: string): string[] {
  const place = path.join(dir, folder);
  if (!existsSync(place)) return [];
  return readdirSync(place, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.relative(dir, path.join(entry.parentPath, entry.name)).replaceAll('\\', '/'));
}
