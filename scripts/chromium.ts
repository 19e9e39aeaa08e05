import { execSync } from 'node:child_process';
import { accessSync, constants, mkdirSync } from 'node:fs';
import path from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

const { ProgramFiles = '', 'ProgramFiles(x86)': olderPrograms = '', LOCALAPPDATA = '' } = process.env;
/** macOS and Windows have it where no PATH leads. */
const PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  ...[ProgramFiles, olderPrograms, LOCALAPPDATA].map((folder) =>
    path.join(folder, 'Google/Chrome/Application/chrome.exe'),
  ),
];

/** A browser for Linux on x64 with the libraries and a font that a bare system lacks. */
const PACKAGE = '@sparticuz/chromium@147.0.0';
const FOLDER = path.resolve('.cache/chromium');
const FETCHED = path.join(FOLDER, 'start');

/** The machine's own libraries come first: those of the package want a newer system than the browser does. */
const START = `#!/bin/sh
here=\${0%/*}
export LD_LIBRARY_PATH="/lib/x86_64-linux-gnu:/lib64:/lib:$here/al2023/lib" XDG_DATA_HOME="$here"
exec "$here/chromium" "$@"
`;

/** Another program may have fetched it while this one waited, or may have been ended halfway. */
const FETCH = `
[ ! -x start ] || exit 0
rm -rf ./*
npm install --prefix . --no-save --no-audit --no-fund --fetch-retries 1 ${PACKAGE}
node -e "import('@sparticuz/chromium').then(({ default: chromium }) => chromium.executablePath())"
echo "$START" > start
chmod a+rx chromium start
`;

/** The browser of the setting CHROMIUM, or the machine's own. Where there is none, one is fetched for this project alone. */
export function findChromium(): string {
  const found = process.env.CHROMIUM || onPath(NAMES) || PLACES.find(isExecutable);
  if (found) return found;
  const isForHere = process.platform === 'linux' && process.arch === 'x64';
  if (isForHere && (isExecutable(FETCHED) || fetchChromium())) return FETCHED;
  throw new Error('Install Chromium or Chrome, or give its full path in the setting CHROMIUM.');
}

function fetchChromium(): boolean {
  console.log('Fetching Chromium ...');
  mkdirSync(FOLDER, { recursive: true });
  // The package unpacks into the folder for temporary files, and its libraries only for the system that it names so.
  const env = { ...process.env, START, FETCH, TMPDIR: FOLDER, AWS_EXECUTION_ENV: '20.x' };
  try {
    execSync('flock . sh -ec "$FETCH"', { cwd: FOLDER, env, stdio: ['ignore', 'ignore', 'inherit'] });
    return true;
  } catch {
    return false; // npm has told why
  }
}

export function onPath(names: string[]): string | undefined {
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
