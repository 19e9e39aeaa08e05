import { DataModelManager } from '@/core/model/DataModelManager';
import type { Member } from '../board/records';

type Numbers = Member<ArrayLike<number>>;

/** The game server's record of a match's end, as far as it is kept. Its lists are in order of places. */
export interface SettleRecord {
  RankNum: Member<number>;
  SeatID: Numbers;
  PlayerStatus: Numbers;
  FinishPlaneNum: Numbers;
  Bean: Numbers;
  /** One unit for each place, then others. */
  TLVInfo: Member<readonly { Type: Member<number>; Value: Member<unknown> }[]>;
}

/** The end of an online match. The lists are in order of places. */
export interface SettleResult {
  /** Entries of the lists. */
  RankNum: number;
  /** Server seats. */
  SeatID: number[];
  /** 1 won, 2 lost, 3 still playing. */
  PlayerStatus: number[];
  /** Tokens home. */
  FinishPlaneNum: number[];
  /** Coins won or lost. */
  Bean: number[];
  /** Of the player on this device: wins in a row, experience added, level before, not 0 after a level-up. */
  winSteak?: number;
  addScore?: number;
  origeLevel?: number;
  upGradeLevel?: number;
}

export const noSettleResult = (): SettleResult => ({
  RankNum: 0,
  SeatID: [],
  PlayerStatus: [],
  FinishPlaneNum: [],
  Bean: [],
});

/** The kind of unit that carries a player's numbers of the match. */
const RESERVE_FIELD = 10002;

type Reserve = Record<`Reserve${0 | 1 | 2 | 3 | 4 | 5 | 6 | 7}`, Member<number>>;

/** Copies the server's record, and each player's numbers into his seat. */
export function takeSettleResult(record: SettleRecord, playerNum: number): SettleResult {
  const result: SettleResult = {
    RankNum: record.RankNum.tvalue,
    SeatID: Array.from(record.SeatID.tvalue),
    PlayerStatus: Array.from(record.PlayerStatus.tvalue),
    FinishPlaneNum: Array.from(record.FinishPlaneNum.tvalue),
    Bean: Array.from(record.Bean.tvalue),
  };
  const roster = DataModelManager.getModel('PlayerInfoModel');
  for (const [place, serverSeat] of result.SeatID.entries()) {
    const seat = roster.GetLocalSeatFrom(serverSeat, playerNum);
    const player = roster.getPlayer(seat);
    const unit = record.TLVInfo.tvalue[place];
    if (!player || unit?.Type.tvalue !== RESERVE_FIELD) continue;
    const numbers = unit.Value.tvalue as Reserve;
    player.KickCount = numbers.Reserve5.tvalue;
    player.BeKickedCount = numbers.Reserve6.tvalue;
    player.arrivedCount = numbers.Reserve7.tvalue;
    player.allExp = numbers.Reserve1.tvalue;
    player.gainedExp = numbers.Reserve2.tvalue;
    if (seat !== 0) continue;
    result.winSteak = numbers.Reserve0.tvalue;
    result.addScore = numbers.Reserve2.tvalue;
    result.origeLevel = numbers.Reserve3.tvalue;
    result.upGradeLevel = numbers.Reserve4.tvalue;
  }
  return result;
}
