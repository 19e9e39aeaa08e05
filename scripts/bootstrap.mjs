// Needs nothing but Node.js and npm: what the other scripts stand on may not be installed yet.
import { execSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));

/** Runs a TypeScript file of this folder. What it stands on is installed before, where the script may write here. */
export async function run(script, mayInstall = true) {
  const [major, minor] = process.versions.node.split('.').map(Number);
  // The builder has no program for others: npm would leave it out.
  if (major < 20 || major === 21 || (major === 20 && minor < 19) || (major === 22 && minor < 12)) {
    console.error(`This needs Node.js 20.19, 22.12 or newer; here is ${process.version}.`);
    process.exit(1);
  }
  process.chdir(root);
  if (isSomethingMissing()) {
    if (!mayInstall) {
      console.error('Packages are missing. Install them with "npm ci --include=dev".');
      process.exit(1);
    }
    console.log('Installing packages ...');
    try {
      execSync('npm install --no-save --include=dev --no-audit --no-fund', {
        stdio: ['ignore', 'inherit', 'inherit'],
      });
    } catch {
      process.exit(1); // npm has told why
    }
  }
  if (!mayInstall) process.env.TSX_DISABLE_CACHE = '1';
  const { register } = await import('tsx/esm/api');
  register();
  await import(script);
}

/** Compares the packages wanted with the list that npm keeps of those installed. */
function isSomethingMissing() {
  const wanted = JSON.parse(readFileSync('package-lock.json', 'utf8')).packages;
  let installed = {};
  try {
    installed = JSON.parse(readFileSync('node_modules/.package-lock.json', 'utf8')).packages;
  } catch {
    // Nothing was installed yet.
  }
  const isThere = (path) => installed[path]?.version === wanted[path].version;
  return Object.entries(wanted).some(
    ([path, { optional, optionalDependencies = {} }]) =>
      path && !optional && !(isThere(path) && hasProgram(Object.keys(optionalDependencies))),
  );

  /** Some packages have a program for each system. The folder may come from another one. */
  function hasProgram(names) {
    const paths = names.map((name) => `node_modules/${name}`).filter((path) => isForHere(wanted[path]));
    return paths.length === 0 || paths.some(isThere);
  }
}

const isForHere = ({ os, cpu } = {}) => os?.includes(process.platform) && cpu?.includes(process.arch);
