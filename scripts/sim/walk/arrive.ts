import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { selectTable } from '@/text';
import { faults as thrown } from '../../../tests/faults';
import { openScene } from '../../../tests/harness';
import { asGuest, good, person, servers, takeNewDevice, tryLogin } from '../../../tests/login/hosts';
import { game } from '../../../tests/match/play';
import { chance } from './chance';

const OVRA = 8;
const DAY = 86_400;

/** Who walks: most have played for weeks, some begin, and some have spent nearly all. */
const players = [
  { kind: 'known', weight: 6, coins: 20_000 },
  { kind: 'poor', weight: 1, coins: 1_200 },
  { kind: 'new', weight: 1, coins: undefined },
] as const;

/** A player comes into the lobby, on a device of his own and with servers that have just started; tells his kind. */
export async function arrive(device: string): Promise<string> {
  const who = chance.weighed(players);
  DataModelManager.getModel('SessionModel').clearUserInfo();
  game.gameType = 0;
  selectTable('English');
  Object.assign(servers, { isOnline: true, lineDelay: 10 });
  servers.restart();
  servers.errors.length = 0;
  Object.assign(person, { choice: 0, closed: 0 });
  takeNewDevice(device);
  if (who.coins !== undefined) makeKnown(device, who.coins);
  await openScene('LoginApp').catch(() => {});
  // Whatever the former walk has got stuck in is its own fault, and its match holds no message back any more.
  MessageCenter.endHolds();
  thrown.length = 0;
  await tryLogin('LoginApp', good, asGuest);
  return who.kind;
}

function openIdOf(device: string): string {
  const body = JSON.stringify({ kind: 'guest', device: `${device}/1` });
  return JSON.parse(servers.ask({ url: '/host/login', method: 'POST', body }).text ?? '').openid;
}

/** He was here today already: nobody welcomes him. */
function makeKnown(device: string, coins: number): void {
  const { accounts, calendar } = servers.servers;
  const { uin } = accounts.create(OVRA, openIdOf(device));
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
