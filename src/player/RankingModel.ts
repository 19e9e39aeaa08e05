import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { host } from '@/core/util/host';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type {
  CRspFetchGlobalRankDataMsgPara,
  CRspFetchRankDataMsgPara,
  CRspFetchTerminalRankDataMsgPara,
} from '@/protocol/lobby/ranking';

/** A part of a ranking; places count from 0. */
export interface RankPage {
  Result: number;
  /** The player's own place; negative when he has none. */
  MyRank: number;
  MyWeekWin: number;
  StartIndex: number;
  players: RankPlayer[];
}

export interface RankPlayer {
  Uin: number;
  NickName: string;
  Profile: string;
  WeekWin: number;
  /** Of friends only. */
  AccountType?: number;
  OpenID?: string;
  /** What the Instant Games host calls a friend there, once that was asked; empty for who cannot be challenged. */
  hostId?: string;
}

/** What a row of the ranking shows; one without a player invites friends. */
export interface RankRow {
  RankNum: number;
  player?: RankPlayer;
  ShowMyself: boolean;
}

type FriendsAnswer = InstanceType<typeof CRspFetchRankDataMsgPara | typeof CRspFetchTerminalRankDataMsgPara>;
type GlobalAnswer = InstanceType<typeof CRspFetchGlobalRankDataMsgPara>;

/** Rows of a page. */
const FRIENDS_PAGE = 80;
const GLOBAL_PAGE = 50;
/** Places that a short ranking fills with invitations. */
const PLACES = 4;

const hall = () => MirvoFacade.getHallManager();
/** The first page begins the list anew. Another one has come in vain when the list has changed meanwhile. */
function withPage(pages: RankPage[], page: RankPage): RankPage[] {
  if (page.StartIndex === 0) return [page];
  return page.StartIndex === nextPlace(pages) ? [...pages, page] : pages;
}
const nextPlace = (pages: readonly RankPage[]) => {
  const last = pages.at(-1);
  return last ? last.StartIndex + last.players.length : 0;
};

/** Who has won most games this week: among the player's friends, and among everybody. */
export class RankingModel extends DataModelBase {
  /** The pages that have come, in their order. */
  Friendsrankdata: RankPage[] = [];
  Globalrankdata: RankPage[] = [];
  /** Nobody has won this week yet. */
  isGlobalEmpty = false;
  /** Presents that the player may still send to friends today, and take from them; that has no end until it is told. */
  LeftPresentNum = 0;
  LeftGetMailNum = Number.POSITIVE_INFINITY;

  /** Ids of the friends whom the Instant Games host knows. */
  private RankPlayArray: string[] = [];

  /** Asks for the first page of the friends, or for the next one; calls back when it has come, or cannot. */
  getRankListMess(isNextPage: boolean, done: () => void = () => {}): void {
    if (!isNextPage) this.Friendsrankdata = [];
    const start = nextPlace(this.Friendsrankdata);
    const take = (_result: number, answer?: FriendsAnswer) => {
      if (answer) this.takeFriends(answer);
      done();
    };
    if (!host.isInstantGame()) {
      hall().FetchTerminalRankDataMsgPara(start, FRIENDS_PAGE, take);
      return;
    }
    const fetch = () => {
      const left = this.RankPlayArray.length + 1 - start;
      hall().FetchRankDataMsgPara(start, Math.min(left, FRIENDS_PAGE), this.RankPlayArray, take);
    };
    if (this.RankPlayArray.length > 0) {
      fetch();
      return;
    }
    host.connectedPlayers().then(
      (ids) => {
        this.RankPlayArray = ids;
        fetch();
      },
      (error) => {
        // The player stands in his list all the same.
        MirvoFacade.getLogger().info(`RankingModel no connected players: ${error}`);
        fetch();
      },
    );
  }

  private takeFriends(answer: FriendsAnswer): void {
    const [types, ids] = [answer.AccountType.tvalue, answer.OpenID.tvalue];
    const players = playersOf(answer, answer.WeekWin.tvalue).map((player, index) => ({
      ...player,
      AccountType: types[index],
      OpenID: ids[index],
    }));
    if (players.length > 0) {
      this.Friendsrankdata = withPage(this.Friendsrankdata, {
        Result: answer.Result.tvalue,
        MyRank: answer.MyRank.tvalue,
        MyWeekWin: answer.MyWeekWin.tvalue,
        StartIndex: answer.StartIndex.tvalue,
        players,
      });
      this.LeftPresentNum = answer.LeftPresentNum.tvalue;
      this.LeftGetMailNum = answer.LeftGetMailNum.tvalue;
    }
  }

  /** The same for everybody's ranking, where the hall counts places from 1. */
  getGlobalRankData(isNextPage: boolean, done: () => void = () => {}): void {
    if (!isNextPage) this.Globalrankdata = [];
    const start = nextPlace(this.Globalrankdata) + 1;
    hall().CReqFetchGlobalRankDataMsgPara(start, GLOBAL_PAGE, (_result, answer) => {
      if (answer) this.takeGlobal(answer, isNextPage);
      done();
    });
  }

  private takeGlobal(answer: GlobalAnswer, isNextPage: boolean): void {
    const players = playersOf(answer, answer.Value.tvalue);
    if (!isNextPage) this.isGlobalEmpty = answer.Result.tvalue === 0 && players.length === 0;
    if (players.length === 0) return;
    this.Globalrankdata = withPage(this.Globalrankdata, {
      Result: answer.Result.tvalue,
      MyRank: answer.MyRank.tvalue - 1,
      MyWeekWin: answer.MyValue.tvalue,
      StartIndex: answer.StartIndex.tvalue - 1,
      players,
    });
  }

  /** The rows of a ranking. A short one of friends ends with invitations. */
  getRankFormatData(isGlobal: boolean, isInviting = false): RankRow[] {
    const own = MirvoFacade.getCore().playerInfo.uin;
    const pages = isGlobal ? this.Globalrankdata : this.Friendsrankdata;
    const rows: RankRow[] = pages.flatMap(({ StartIndex, players }) =>
      players.map((player, index) => ({
        RankNum: StartIndex + index + 1,
        player,
        ShowMyself: player.Uin === own,
      })),
    );
    while (isInviting && rows.length < PLACES) rows.push({ RankNum: rows.length + 1, ShowMyself: false });
    return rows;
  }
}

function playersOf({ Uin, NickName, Profile }: FriendsAnswer | GlobalAnswer, wins: number[]): RankPlayer[] {
  return Uin.tvalue.map((uin, index) => ({
    Uin: uin,
    NickName: NickName.tvalue[index] ?? '',
    Profile: Profile.tvalue[index] ?? '',
    WeekWin: wins[index] ?? 0,
  }));
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    RankingModel: RankingModel;
  }
}
DataModelManager.register('RankingModel', RankingModel);
