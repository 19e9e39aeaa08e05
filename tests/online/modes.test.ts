import { beforeAll, expect, test, vi } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { BASE } from '../../server/game/boards';
import type { GameServers } from '../gameServers';
import { until } from '../harness';
import { canRoll, game, roster, rules } from '../match/play';
import type { TablePlayer } from '../server/TablePlayer';
import {
  beRich,
  lastToken,
  leave,
  nearTheEnd,
  playOn,
  result,
  sitDown,
  startOnline,
  touchResult,
} from './play';
import { joinFriend, leaveOutWindows, sitInTeams, sitWithFriends, startWithFriends } from './rooms';

const { DoubleCastData, ControlCastData, AvoidKickData } = ConstDefine.PropsType;
const HOME = 56;
let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
  leaveOutWindows();
  beRich(servers);
}, 60_000);

/** What this player holds: as his bar shows it, and as the server knows it. */
function items(): { shown: unknown[]; known: unknown[] } | undefined {
  const { live } = servers.servers.game.tableOf(Number(game.userUin)) ?? {};
  const self = roster.GetSelfInfo();
  const hand = live?.match.seats[game.mySeatId];
  if (!self || !hand || canRoll() !== 0 || live?.match.turn !== game.mySeatId || live.match.phase !== 'roll')
    return undefined;
  const kinds = [DoubleCastData, ControlCastData, AvoidKickData] as const;
  return {
    shown: kinds.map((kind) => self.getItemIdPropsCount(kind)),
    known: kinds.map((kind) => hand.items[kind as 2 | 3 | 4]),
  };
}

async function playOut(players: readonly TablePlayer[]): Promise<void> {
  const askAnew = vi.spyOn(MirvoFacade.getCore(), 'queryGameSvrInfo').mockClear();
  for (const player of players) player.usesItems = game.isPropsGame();
  while (!game.isFinishGame || !game.canReady) {
    await playOn(players);
    const { shown, known } = items() ?? {};
    expect(shown).toEqual(known);
    expect(roster.TrustState).toBe(0);
  }
  await until(result);
  expect(askAnew).not.toHaveBeenCalled();
  expect([...players.flatMap(({ faults }) => faults), ...servers.errors]).toEqual([]);
}

test.each([
  ['a power game of two', 28452, 1],
  ['a match on the small board', 14452, 1],
])(
  '%s is played to its end, with the items that the server knows',
  async (_, scene, others) => {
    await playOut(await sitDown(servers, scene, others));
    await leave();
  },
  120_000,
);

test.each([
  ['classic', GameTypes.GT_TeamUpOnline],
  ['power', GameTypes.GT_TeamPropsOnline],
])(
  '%s two against two: who is home plays on for his partner',
  async (_, type) => {
    const players = await sitInTeams(servers, type);
    const partner = (game.mySeatId + 2) % 4;
    await nearTheEnd(servers, players, (seat) => {
      if (seat === game.mySeatId) return Array(4).fill(HOME);
      return seat === partner ? [HOME, HOME, BASE, 40] : [HOME, 20, 10, BASE];
    });
    await playOut(players);
    await leave();
  },
  120_000,
);

test('a friend who follows into a room sees his own colour before him', async () => {
  const players = await joinFriend(servers, FriendRoom.Classic);
  await nearTheEnd(servers, players, lastToken);
  expect([game.mySeatId, rules().getColorIndex() + 1]).toEqual([2, 1]);
  await playOut(players);
  await leave();
}, 120_000);

test('friends play again in their room', async () => {
  const players = await sitWithFriends(servers, FriendRoom.Power, 2);
  await nearTheEnd(servers, players, lastToken);
  await playOut(players);
  await touchResult('deplayBtn');
  await startWithFriends(players);
  await nearTheEnd(servers, players, lastToken);
  await playOut(players);
  await leave();
}, 120_000);
