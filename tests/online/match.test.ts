import { beforeAll, expect, test, vi } from 'vitest';
import { DataModelManager } from '@/core/model/DataModelManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CRequestReadyBZQPara } from '@/protocol/gamesvr';
import type { GameServers } from '../gameServers';
import { until } from '../harness';
import { game, places, roster } from '../match/play';
import type { TablePlayer } from '../server/TablePlayer';
import {
  coinsOf,
  lastToken,
  leave,
  nearTheEnd,
  playOn,
  result,
  sitDown,
  startOnline,
  touchResult,
} from './play';

let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
}, 60_000);

async function playOut(players: readonly TablePlayer[]): Promise<void> {
  while (!game.isFinishGame) {
    await playOn(players);
    // The server plays for nobody who plays by himself.
    expect(roster.TrustState).toBe(0);
  }
  await until(result);
  expect(players.flatMap(({ faults }) => faults)).toEqual([]);
  const [winner = -1] = roster.winID;
  expect(places(winner)).toEqual([56, 56, 56, 56]);
}

test.each([
  ['two', 1452, 1],
  ['four', 4452, 3],
])(
  'a stake match of %s is played to its end',
  async (_, scene, others) => {
    const had = coinsOf(servers);
    const players = await sitDown(servers, scene, others);
    expect(coinsOf(servers)).toBe(had - 500);
    // Two play from the first roll on.
    if (others > 1) await nearTheEnd(servers, players, lastToken);
    const askAnew = vi.spyOn(MirvoFacade.getCore(), 'queryGameSvrInfo').mockClear();
    await playOut(players);
    expect(askAnew).not.toHaveBeenCalled();
    expect(DataModelManager.getModel('PersonalInfoModel').Bean).toBe(coinsOf(servers));
    await leave();
  },
  120_000,
);

test('the same players play again', async () => {
  const players = await sitDown(servers, 1452, 1);
  await nearTheEnd(servers, players, lastToken);
  await playOut(players);
  const had = coinsOf(servers);
  for (const player of players) player.send(15810, new CRequestReadyBZQPara());
  await touchResult('deplayBtn');
  await until(() => !game.isFinishGame);
  expect(coinsOf(servers)).toBe(had - 500);
  expect([places(0), places(2)]).toEqual(Array(2).fill([-1, -1, -1, -1]));
  await nearTheEnd(servers, players, lastToken);
  await playOut(players);
  await leave();
}, 120_000);
