import { existsSync, readFileSync } from 'node:fs';
import { bannedUntil } from './accounts/bans';
import { changesOf } from './config/changes';
import { homeOf } from './gateway/origin';
import { numberOfCountry } from './http/countries';
import type { Servers } from './Servers';
import type { Settings } from './settings';
import { DamagedFile } from './store/checkStore';

/** Ms between two looks at the files that an operator may have changed. */
const LOOK = 5000;

/** The settings that a file can change while the servers run. */
type OperatorSettings = Pick<Settings, 'entrance' | 'bans' | 'versions' | 'proxies' | 'instantGames'>;

/**
 * Has the servers follow what an operator changes while they run: the tables, and the file with the settings above. Who
 * plays hears that there is something new. A damaged file is told, and the last good one stays.
 */
export function followOperator(servers: Servers, file: string): void {
  const { clock, game, hall, log, mails, settings, tables } = servers;
  const { entrance, bans, versions, proxies, instantGames } = settings;
  const own = { entrance, bans, versions, proxies, instantGames };
  const haveSettingsChanged = changesOf(file);
  Object.assign(settings, readSettings(file, own));

  const renewSettings = () => {
    if (!haveSettingsChanged()) return false;
    try {
      Object.assign(settings, readSettings(file, own));
    } catch (error) {
      log('error', `the settings stay as they were: ${(error as Error).message}`);
      return false;
    }
    log('warn', `new settings from ${file}`);
    // He is told why when he comes back.
    for (const uin of hall.online) if (bannedUntil(servers, uin, 'game')) hall.drop(uin);
    game.dropBanned();
    return true;
  };
  clock.setInterval(() => {
    const hasNews = [tables.renew(), renewSettings()].includes(true);
    if (hasNews) hall.tellNews();
    mails.tellWritten();
  }, LOOK);
}

function readSettings(file: string, own: OperatorSettings): OperatorSettings {
  if (!existsSync(file)) return own;
  try {
    const settings = fitted(own, JSON.parse(readFileSync(file, 'utf8'))) as OperatorSettings;
    checkMeaning(settings);
    return settings;
  } catch (error) {
    throw new DamagedFile(file, (error as Error).message);
  }
}

/** "1.24.0", as the game writes its own. */
const VERSION = /^\d+(\.\d+){0,3}$/;

/** Dates as numbers have fewer digits, and times in ms more: they would keep somebody out never, or for ever. */
const isTime = (seconds: number) => seconds === 0 || (seconds > 1e9 && seconds < 1e11);

/** A slip in one of these would go unnoticed: somebody stays outside, or comes in. */
function checkMeaning({ entrance, proxies, versions, bans }: OperatorSettings): void {
  const country = entrance.closedTo.find((letters) => !numberOfCountry(letters));
  if (country !== undefined) throw new Error(`"/entrance/closedTo": there is no country "${country}"`);
  const proxy = proxies.find((address) => !homeOf(address));
  if (proxy !== undefined) throw new Error(`"/proxies": "${proxy}" is no address`);
  const version = [versions.oldest, versions.newest, ...versions.denied].find((one) => !VERSION.test(one));
  if (version !== undefined) throw new Error(`"/versions": "${version}" is no version`);
  for (const [what, players] of Object.entries(bans)) {
    for (const [player, until] of Object.entries(players)) {
      if (!/^\d+$/.test(player)) throw new Error(`"/bans/${what}": "${player}" is no user id`);
      if (!isTime(until))
        throw new Error(`"/bans/${what}/${player}": ${until} is no time in seconds since 1970`);
    }
  }
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const kindOf = (value: unknown) =>
  Array.isArray(value) ? 'list' : value === null ? 'nothing' : typeof value;

/** A setting with what is given in its place, which must have its form. `at` is where it stands: "/bans/game". */
function fitted(setting: unknown, given: unknown, at = ''): unknown {
  if (kindOf(given) !== kindOf(setting)) throw new Error(`"${at}" must be a ${kindOf(setting)}`);
  if (Array.isArray(given) && !given.every((member) => typeof member === 'string'))
    throw new Error(`"${at}" must hold texts`);
  if (!isRecord(setting) || !isRecord(given)) return given;
  const isByPlayer = /^\/bans\/\w+$/.test(at);
  const members = Object.entries(given).map(([key, value]) => {
    if (!isByPlayer && !Object.hasOwn(setting, key)) throw new Error(`there is no setting "${at}/${key}"`);
    return [key, fitted(isByPlayer ? 0 : setting[key], value, `${at}/${key}`)];
  });
  return { ...setting, ...Object.fromEntries(members) };
}
