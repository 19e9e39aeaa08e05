import { execFileSync } from 'node:child_process';
import { accessSync, constants, readFileSync } from 'node:fs';
import path from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** The browser of the setting CHROMIUM, or the one on PATH. On Debian, root gets it installed. */
export function findChromium(): string {
  const found = process.env.CHROMIUM || onPath(NAMES);
  if (found) return found;
  if (isDebian() && process.getuid?.() === 0) {
    console.log('Installing Chromium ...');
    const environment = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    for (const task of [['update'], ['install', '-y', '--no-install-recommends', 'chromium']]) {
      execFileSync('apt-get', ['-q', ...task], { env: environment, stdio: ['ignore', 'ignore', 'inherit'] });
    }
    return '/usr/bin/chromium';
  }
  throw new Error('Install Chromium or Chrome, or give its full path in the setting CHROMIUM.');
}

function onPath(names: string[]): string | undefined {
  const folders = (process.env.PATH ?? '').split(path.delimiter);
  return names.flatMap((name) => folders.map((folder) => path.join(folder, name))).find(isExecutable);
}

function isExecutable(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function isDebian(): boolean {
  try {
    return /^ID=debian$/m.test(readFileSync('/etc/os-release', 'utf8'));
  } catch {
    return false;
  }
}
