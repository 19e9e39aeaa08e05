// Serves the built game in public: docs/operators.md tells what belongs around it. It stands for no host.
import { existsSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Host } from '../server/hosts/Host';
import type { Servers } from '../server/Servers';
import { defaultSettings } from '../server/settings';
import { deployment } from '../src/core/const/deployment';
import { server, settings } from '../src/mirvo/settings';
import { open, run } from './runServers';

const { TARVO_APP } = process.env;

/** The operator's own host, for the players of the Android application. */
async function appHost(): Promise<Host | undefined> {
  if (!TARVO_APP) return undefined;
  const { default: host } = await import(pathToFileURL(path.resolve(TARVO_APP)).href);
  if (typeof host?.whoIs !== 'function' || typeof host.paidOrder !== 'function') {
    console.error(`${TARVO_APP} has to export an object with "whoIs" and "paidOrder" as its default.`);
    process.exit(1);
  }
  return host;
}

/** Addresses that nobody has set yet. */
const isUnset = (address = '') => address === '' || /\.example\b/.test(address);

/** What still keeps players out, lets them count as one, or leads them nowhere. */
function* missing({ settings: { instantGames, proxies }, loginKey, tables }: Servers): Generator<string> {
  const key = lineOf(loginKey.publicKey);
  if (server.endsWith('.example')) yield 'src/mirvo/settings.ts does not name your server yet.';
  if (lineOf(settings.loginPublicKey) !== key) {
    yield `src/mirvo/settings.ts needs the key of these servers:\n  loginPublicKey: '${key}',`;
  }
  if (!instantGames.secret) yield 'settings.json has no secret for Instant Games: nobody can log in there.';
  if (!TARVO_APP) yield 'TARVO_APP names no host for the Android application: nobody can log in there.';
  if (proxies.length === 0)
    yield 'settings.json names no proxies: all who come through one count as one player.';
  if (isUnset(deployment.supportEmail))
    yield 'supportEmail in src/core/const/deployment.ts is not yours yet: players write to it.';
  if (isUnset(deployment.storeUrl))
    yield 'storeUrl in src/core/const/deployment.ts names no page of yours yet: "Rate us" opens it.';
  const [{ AppShareLink }] = tables.read<[{ AppShareLink: Record<string, string> }]>('TarvoCommonCfg');
  if (TARVO_APP && Object.values(AppShareLink).some(isUnset))
    yield 'AppShareLink in assets/config/TarvoCommonCfg.json does not name your pages yet: invitations lead nowhere.';
}

/** A key in PEM without its first and last line. */
const lineOf = (pem: string) => pem.replace(/-----[^-]+-----|\s/g, '');

const opened = open(defaultSettings, await appHost());
for (const line of missing(opened.servers)) console.warn(line);
if (!existsSync('dist/index.html')) {
  console.error('There is no game to serve. Make it with "npm run build".');
  await opened.close();
  process.exit(1);
}
const port = await run(opened, { folder: 'dist' }, false);
console.log(`The game is served on port ${port}.`);
