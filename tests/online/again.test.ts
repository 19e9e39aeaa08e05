import { beforeAll, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { GameManager } from '@/core/scene/GameManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { UIManager } from '@/core/ui/UIManager';
import { Label, world } from '@/engine';
import type { GameOverPanel } from '@/match/result/GameOverPanel';
import { ownCoins } from '@/player/ownCoins';
import { CRequestReadyBZQPara, TLV_TYPE } from '@/protocol/gamesvr';
import { textOf } from '@/text';
import type { GameServers } from '../gameServers';
import { find, touch, until, visible, wait } from '../harness';
import { game } from '../match/play';
import type { TablePlayer } from '../server/TablePlayer';
import {
  beRich,
  coinsOf,
  isInLobby,
  lastToken,
  leaveEarly,
  nearTheEnd,
  playOn,
  result,
  sitDown,
  startOnline,
} from './play';
import { enterTeamRoom, leaveOutWindows, sitInTeams } from './rooms';

/** After so many seconds nobody sits at the table of an old match any more. */
const DISMISSED = 31;

let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
  leaveOutWindows();
  beRich(servers);
}, 60_000);

async function playOut(players: readonly TablePlayer[], looksOn = DISMISSED): Promise<void> {
  while (!game.isFinishGame || !game.canReady) await playOn(players);
  await until(result);
  await wait(looksOn);
}

/** Plays a match with a stranger, and looks at the result for so many seconds. */
async function playDuel(looksOn: number): Promise<TablePlayer[]> {
  const players = await sitDown(servers, 1452, 1);
  await nearTheEnd(servers, players, lastToken);
  await playOut(players, looksOn);
  return players;
}

const restart = () => touch((result() as GameOverPanel).deplayBtn);

/** What is to be seen of another player, and of the own base. */
const isSeen = (path: string) => visible().some((other) => other.includes(path));

test('who looks at the finished board can play on from there, and sits alone at a whole one', async () => {
  const players = await sitDown(servers, 1452, 1);
  await nearTheEnd(servers, players, lastToken);
  expect(isSeen('PlayerManager/TopPlayer')).toBe(true);
  await playOut(players);
  world.root.getComponentInChildren(GameManager)?.onKeyDown('GoBack');
  await until(() => isSeen('RestartBtn'));
  expect([result(), UIManager.getInstance().isShowWindow()]).toEqual([null, false]);
  await touch('RestartBtn/_restart');
  await wait(1);
  expect(game.isMatching).toBe(true);
  expect([isSeen('PlayerManager/TopPlayer'), isSeen('StartPoint/player0')]).toEqual([false, true]);
  await leaveEarly();
}, 120_000);

test('who has too few coins left and wants to play again is offered new ones', async () => {
  await playDuel(0);
  servers.servers.accounts.change([Number(game.userUin)], (account) => {
    account.coins = 400;
  });
  OnOnlyRefreshCoins();
  await until(() => ownCoins() === 400);
  await restart();
  await until(() => visible().some((path) => path.includes('DiBaoPanel/')), 10);
  expect(visible().filter((path) => path.includes('Alert/'))).toEqual([]);
  await leaveEarly();
  beRich(servers);
}, 60_000);

test('who only waits for another match leaves unasked, also when his line was cut', async () => {
  await playDuel(0);
  await restart();
  await wait(1);
  servers.servers.game.drop(Number(game.userUin));
  await wait(3);
  expect(game.isMatching).toBe(true);
  await touch('_Top/Left/_BtnClose');
  await until(isInLobby);
}, 60_000);

test('another match that begins while the line is cut is there on the return', async () => {
  const players = await playDuel(1);
  await restart();
  await wait(1);
  servers.disconnect();
  players[0]?.send(15810, new CRequestReadyBZQPara());
  await wait(5);
  expect(game.gameStartTime).toBe(0);
  servers.isOnline = true;
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
  await leaveEarly();
}, 60_000);

test('a team meets in its room again, whoever of the two comes first, and pays for a match only', async () => {
  const players = await sitInTeams(servers, GameTypes.GT_TeamUpOnline);
  const [partner] = players as [TablePlayer];
  const { Owner, Token, RoomID, ServerID } = game.Join2v2Info;
  await nearTheEnd(servers, players, (seat) => (seat % 2 === game.mySeatId % 2 ? lastToken() : [0, 0, 0, 0]));
  await playOut(players);
  const had = coinsOf(servers);
  partner.enter(game.sceneId, [TLV_TYPE.EM_UP_TLV_TEAMUP_JOIN_REQ, { Owner, Token, RoomID, ServerID }]);
  await enterTeamRoom(restart);
  const { owner, members } = DataModelManager.getModel('PartyModel').party;
  expect([owner, members[1]?.uin]).toEqual([partner.uin, partner.uin]);
  await wait(5);
  expect(coinsOf(servers)).toBe(had);
  await leaveEarly();
}, 120_000);

test('who waits to play again is told at once that no match begins any more', async () => {
  const [other] = (await sitDown(servers, 1452, 1)) as [TablePlayer];
  await nearTheEnd(servers, [other], lastToken);
  while (!game.isFinishGame || !game.canReady) await playOn([other]);
  await until(result);
  await restart();
  void servers.servers.game.endMatches();
  await until(() => visible().some((path) => path.includes('Alert/')), 12);
  expect(find('Alert/_MessageLab').getComponent(Label)?.text).toBe(textOf('AlertText.Matching_Failed'));
}, 120_000);
