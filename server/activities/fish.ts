import { addCoins } from '../accounts/items';
import { levelOf } from '../accounts/levels';
import { visitorOf } from '../http/login';
import { pathOf } from '../http/services';
import { paths } from '../http/urlConfig';
import type { Servers } from '../Servers';
import { fish, playFishGame } from './fishGame';

const ACTIVITY = 1;
/** Why a game is refused; clients show the number. */
const Code = { done: 0, wrongRequest: 2, unknownPlayer: 3, tooFewCoins: 8 } as const;

/** Coins on one kind of fish, and the level that may set them. */
const options = [
  { laid_id: 1, laid_money: 100, laid_level: 1 },
  { laid_id: 2, laid_money: 500, laid_level: 3 },
  { laid_id: 3, laid_money: 1000, laid_level: 5 },
  { laid_id: 4, laid_money: 5000, laid_level: 8 },
];

interface Stake {
  grid_id: number;
  laid_id: number;
  laid_money: number;
}

/** Bets on fish that disappear in lines. */
export function serveFish(servers: Servers): void {
  const { web, accounts, hall, calendar, random, tables } = servers;

  web.serve('GET', pathOf(paths.EliminatInfoRequestUrl), ({ query }) => {
    if (!visitorOf(servers, query)) return { code: Code.unknownPlayer };
    const { week } = calendar;
    const activity = {
      activity_id: ACTIVITY,
      laid_info_list: options,
      grid_id: fish,
      board_row_szie: 8,
      board_col_szie: 8,
      start_time: calendar.startOfWeek(week),
      end_time: calendar.startOfWeek(week + 1),
    };
    return { code: Code.done, activity_list: [activity] };
  });

  web.serve('POST', pathOf(paths.StartEliminatRequestUrl), ({ query, object }) => {
    const visitor = visitorOf(servers, query);
    if (!visitor) return { code: Code.unknownPlayer };
    const stakes = stakesOf(object.laid_grid, levelOf(tables, visitor.experience));
    if (object.activity_id !== ACTIVITY || !stakes) return { code: Code.wrongRequest };
    const staked = stakes.reduce((sum, { laid_money }) => sum + laid_money, 0);
    const answer = accounts.change([visitor.uin], (account) => {
      if (account.coins < staked) return { code: Code.tooFewCoins };
      const record = playFishGame(random, new Map(stakes.map((stake) => [stake.grid_id, stake.laid_money])));
      const award = record.at(-1)?.total_award ?? 0;
      addCoins(account, award - staked);
      const reward_level = award < 2 * staked ? 1 : award < 5 * staked ? 2 : 3;
      return { code: Code.done, reward_level, laid_grid: stakes, record };
    });
    if (answer.code === Code.done) hall.tellCoins(visitor.uin);
    return answer;
  });
}

/** The stakes as the options say them: what a client says of their coins does not count. */
function stakesOf(asked: unknown, level: number): Stake[] | undefined {
  if (!Array.isArray(asked)) return undefined;
  const stakes = asked.slice(0, fish.length).flatMap((stake: Partial<Stake> | null) => {
    const option = options.find(({ laid_id }) => laid_id === stake?.laid_id);
    const kind = fish.find((kind) => kind === stake?.grid_id);
    if (!option || !kind || option.laid_level > level) return [];
    return [{ grid_id: kind, laid_id: option.laid_id, laid_money: option.laid_money }];
  });
  const kinds = new Set(stakes.map(({ grid_id }) => grid_id));
  return stakes.length > 0 && kinds.size === stakes.length ? stakes : undefined;
}
