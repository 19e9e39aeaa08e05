import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { isVersion } from '@/core/util/Version';
import { mostCoinsFor } from '@/protocol/stakes';

/** A row of the room table: a stake of one game type. */
export interface RoomRow {
  /** Also the scene id of its matches. */
  id: number;
  GameType: number;
  playerNum: number;
  /** The stake. */
  minbean: number;
  maxbean: number;
  /** Coins for which this stake is suggested: above the first, up to the second. */
  recommendMin: number;
  recommendMax: number;
  /** The fee of a match. */
  ticket: number;
  /** Prizes of the first two places. */
  firstWin: string;
  secondWin: string;
  /** "true" where rolls can be undone. */
  UndoSwitch: string;
}

type Row = RoomRow & { minversion: string; maxversion: string };

/** All rows, and those for the running version. */
let table: Row[] = [];
let rooms: Row[] = [];

/** The stakes of the online matches. */
export const RoomCfgModel = {
  loadRoomSetting(): void {
    loadTable<Row[]>(ConstDefine.ConfigsType.RoomCfg_167, (rows) => {
      table = rows;
      rooms = rows.filter(({ minversion, maxversion }) => isVersion(minversion, maxversion));
    });
  },

  /** A room by its id; where stakes share an id, the one that was chosen. */
  getRoomData(id: number): RoomRow | undefined {
    const known = rooms.findLast((room) => room.id === id);
    const { stake } = DataModelManager.getModel('GameInfoModel');
    return known && (table.find((room) => room.id === id && room.minbean === stake) ?? known);
  },

  /** The stakes of a game type for so many players, the lowest first; absent when there are none. */
  getRoomDatas(gameType: number, playerNum: number = ConstDefine.PLAYER_FOUR): RoomRow[] | undefined {
    const found = rooms.filter((room) => room.GameType === gameType && room.playerNum === playerNum);
    return found.length > 0 ? found : undefined;
  },

  /** The room of four where a game type is played for a stake. */
  roomOfStake(gameType: number, stake: number): RoomRow | undefined {
    return RoomCfgModel.getRoomDatas(gameType)?.find(({ minbean }) => minbean === stake);
  },

  /** The id of the lowest stake of a game type for so many players. */
  getRoomDataSceneID(gameType: number, playerNum: number): number | undefined {
    return RoomCfgModel.getRoomDatas(gameType, playerNum)?.[0]?.id;
  },

  /** Index of a stake among those of a game type; 0 when it is none. */
  getBeanLevel(gameType: number, playerNum: number, stake: number): number {
    const stakes = RoomCfgModel.getRoomDatas(gameType, playerNum) ?? [];
    return Math.max(
      0,
      stakes.findIndex(({ minbean }) => minbean === stake),
    );
  },

  /** Whether a player has so many coins that he has to play for a higher stake. */
  isTooRichFor(room: RoomRow, coins: number): boolean {
    return coins > mostCoinsFor(room, rooms);
  },

  /** Index of the stake that suits so many coins. */
  getRoomLevel(gameType: number, playerNum: number, coins: number): number {
    const stakes = RoomCfgModel.getRoomDatas(gameType, playerNum) ?? [];
    const last = stakes.at(-1);
    if (last && coins > last.recommendMax) return stakes.length - 1;
    const level = stakes.findIndex(
      ({ recommendMin, recommendMax }) => recommendMin < coins && coins <= recommendMax,
    );
    return Math.max(0, level);
  },
};
