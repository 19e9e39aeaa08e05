import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { selectTable } from '@/text';
import { faults as thrown } from '../../../tests/faults';
import { openScene, time } from '../../../tests/harness';
import { asGuest, good, person, servers, takeNewDevice, tryLogin } from '../../../tests/login/hosts';
import { game } from '../../../tests/match/play';
import { chance } from './chance';
import { device } from './device';
import { files } from './files';

const OVRA = 8;
const DAY = 86_400;
/** The hour at which walks begin, in ms of a day. */
const NOON = (DAY * 1000) / 2;

/** Who walks: most have played for weeks, some begin, and some have spent nearly all. */
const players = [
  { kind: 'known', weight: 6, coins: 20_000 },
  { kind: 'poor', weight: 1, coins: 1_200 },
  { kind: 'new', weight: 1, coins: undefined },
] as const;

/** A player comes into the lobby, on a device of his own and with servers that have just started; tells his kind. */
export function arrive(phone: string): Promise<string> {
  waitUntil(nextNoon());
  servers.restart();
  return comeIn(phone);
}

/** Nothing is left of whoever has played before, and somebody else comes into the lobby. */
export async function comeIn(phone: string): Promise<string> {
  const who = chance.weighed(players);
  DataModelManager.getModel('SessionModel').clearUserInfo();
  game.gameType = 0;
  selectTable('English');
  Object.assign(servers, { isOnline: true, lineDelay: 10 });
  await files.bring();
  servers.errors.length = 0;
  Object.assign(person, { choice: 0, closed: 0 });
  takeNewDevice(phone);
  if (who.coins !== undefined) makeKnown(phone, who.coins);
  await openScene('LoginApp').catch(() => {});
  // Whatever the former walk has got stuck in is its own fault, and its match holds no message back any more.
  MessageCenter.endHolds();
  thrown.length = 0;
  await tryLogin('LoginApp', good, asGuest);
  return who.kind;
}

/** Every walk begins at the same hour, however long the one before it was. */
export const nextNoon = () => time.now() + DAY * 1000 - ((time.now() - NOON) % (DAY * 1000));

/** Nothing happens until then. */
export function waitUntil(moment: number): void {
  servers.end();
  device.rest();
  time.advance(moment - time.now());
  device.goOn();
}

function openIdOf(phone: string): string {
  const body = JSON.stringify({ kind: 'guest', device: `${phone}/1` });
  return JSON.parse(servers.ask({ url: '/host/login', method: 'POST', body }).text ?? '').openid;
}

/** He was here today already: nobody welcomes him. */
function makeKnown(phone: string, coins: number): void {
  const { accounts, calendar } = servers.servers;
  const { uin } = accounts.create(OVRA, openIdOf(phone));
  accounts.change([uin], (account) => {
    const created = calendar.startOfDay(calendar.today - 30);
    Object.assign(account, {
      coins,
      created,
      seen: created,
      birthTime: created - 30 * 365 * DAY,
      signStart: calendar.today,
      signed: 1,
    });
  });
}
