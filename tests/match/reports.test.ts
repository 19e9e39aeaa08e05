import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { GameTypes, SaveAdCount, SaveGameCount } from '@/core/const/PublicEnum';
import { LocalManager } from '@/core/storage/LocalManager';
import { FBEVENTReport } from '@/login/reports/FBEVENTReport';
import { RoomCfgModel, type RoomRow } from '@/match/online/RoomCfgModel';
import { SNSReport } from '@/match/reports/SNSReport';
import { enterLocalMatch } from '@/match/state/enterLocalMatch';
import { AdManager } from '@/rewards/AdManager';
import { startGame } from '../harness';
import { game, openMatch, place, rules } from './play';

const { GT_Local, GT_FivePropsLocal, GT_TeamPropsLocal, GT_PropsLocal, GT_Computer } = GameTypes;

beforeAll(startGame, 60_000);
afterEach(() => vi.restoreAllMocks());

const LEFT = 3;

// By mode: kind of game and team of every seat, then the numbers of an end and of a save.
test.each([
  ['classic of three', GT_Local, 3, [1, 1], [[1000004, 2]], [[1000005, 2]]],
  ['power of two', GT_PropsLocal, 2, [2, 1], [[1000004, 4]], [[1000005, 4]]],
  ['power of five', GT_FivePropsLocal, 5, [1, 1], [[1000004, 12]], [[1000005, 17]]],
  ['power in teams', GT_TeamPropsLocal, 4, [2, 2], [[1000004, 9]], []],
] as const)(
  '%s: the statistics hear of each seat, and of the mode',
  async (_, gameType, playerNum, kind, end, save) => {
    const teamCodes = gameType === GT_TeamPropsLocal ? [1, 2, 1, 2] : undefined;
    await openMatch({ playerNum, gameType, teamCodes });
    place(0, game.playerMaxGrid - 1, 3);
    const modes = vi.spyOn(SNSReport, 'notifyReport').mockReturnValue();
    const seats = vi.spyOn(SNSReport, 'localGameReport').mockReturnValue();
    const told = () => {
      const heard = seats.mock.calls.map(([, game, , over, player, , , team]) => [game, team, over, player]);
      const result = [heard, modes.mock.calls.map((call) => [...call])];
      seats.mockClear();
      modes.mockClear();
      return result;
    };
    const each = (...rest: number[]) => Array(playerNum).fill([...kind, ...rest]);
    rules().notifyReport(LEFT);
    const [rounds, out, home] = [0, 5, 6].map((at) => seats.mock.calls.map((call) => call[at]));
    expect([new Set(rounds).size, out?.[0], home?.[0]]).toEqual([1, 1, 1]);
    expect(told()).toEqual([each(LEFT, 1), end]);
    rules().notifySaveReport();
    expect(told()).toEqual([each(2, 2), save]);
  },
);

test('matches are counted for the advertisements, those that were loaded not again', async () => {
  const ads = AdManager.getInstance();
  const keys = () => [ads.showAdKey, ads.gameAdKey, ads.modeAdKey];
  const counts = () =>
    [SaveGameCount.Computer, SaveGameCount.ComputerGame, SaveGameCount.Local].map(
      LocalManager.getAdGameCount,
    );
  const before = counts();
  await openMatch({ playerNum: 2, gameType: GT_Computer, playerTypes: [1, 2], robotLevel: [1, 1] });
  expect(keys()).toEqual([SaveAdCount.IntersMainComputer, SaveGameCount.Computer, 'computer']);
  expect(counts().map((count, index) => count - (before[index] ?? 0))).toEqual([1, 1, 0]);
  ads.isSaveGame = true;
  await openMatch({ playerNum: 2 });
  expect([keys()[2], counts()[2]]).toEqual(['computer', before[2]]);

  const event = vi.spyOn(FBEVENTReport, 'EventReport').mockReturnValue();
  rules().quitReport('custom_game_quit');
  game.choose({ GameType: GameTypes.GT_PropsOnline, playerNum: 2, minbean: 500 } as RoomRow);
  rules().quitReport('custom_game_quit');
  game.choose(RoomCfgModel.getRoomDatas(GameTypes.GT_FriendToPlay)?.[0] as RoomRow);
  rules().quitReport('custom_game_quit');
  expect(event.mock.calls.map(([, , extra]) => extra)).toMatchObject([
    { mode: 'local', game: 'classic', players: 2, bet: undefined },
    { mode: 'online', game: 'power', players: 2, bet: 500 },
    { mode: 'friends', game: 'power' },
  ]);

  enterLocalMatch({ gameType: GT_Local, playerNum: 2, color: 2, names: ['Ada', 'Ben'] });
  expect(ads.isSaveGame).toBe(false);
});
