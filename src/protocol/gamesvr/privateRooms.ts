import { bytes, ch, i8, i16, i32, i64, list, QvBuffer, record, secret, sub, u8, u32 } from '@/records';
import { TDateInfo } from '../platform/dateSvr';
import * as limits from './limits';

// Friends' rooms, and what comes back of a match after a lost connection.

const twoBytesTurned = (bytes: Uint8Array, at: number): void => {
  const low = bytes[at] ?? 0;
  if (at + 1 >= bytes.length) return;
  bytes[at] = bytes[at + 1] ?? 0;
  bytes[at + 1] = low;
};

/** Only the key travels. It is made of the date's record, whose two lengths stand in it low byte first. */
export const TAppointmentKey = record(
  'TAppointmentKey',
  { AppointmentKey: secret(bytes(2, limits.MAX_APPOINTMENTKEY_LEN)), DateInfo: secret(sub(() => TDateInfo)) },
  {
    getCurrentSize() {
      return 2 + this.DateInfo.getCurrentSize();
    },
    encodeToBuffer(buffer, position) {
      const key = this.DateInfo.serializeToByteArray();
      twoBytesTurned(key, 0);
      twoBytesTurned(key, 2 + this.DateInfo.DateID.tvalue.length);
      this.AppointmentKey.tvalue = key;
      return this.AppointmentKey.encodeToBuffer(buffer, position);
    },
    decodeFromBuffer(buffer, position) {
      const end = this.AppointmentKey.decodeFromBuffer(buffer, position);
      const key = this.AppointmentKey.tvalue;
      twoBytesTurned(key, 0);
      twoBytesTurned(key, 2 + 256 * (key[0] ?? 0) + (key[1] ?? 0));
      this.DateInfo.qvReset();
      // A key whose lengths point beyond its end leaves the date empty from there on.
      this.DateInfo.safeDecodeFromBuffer(QvBuffer.fromByteArray(key), 0);
      return end;
    },
  },
);

/** The table that a player wants in a friends' room. */
export const TPrivateTableInfo = record('TPrivateTableInfo', {
  TableKeyLen: i16,
  TableKey: secret(bytes('TableKeyLen', limits.MAX_PRAVITE_TABLE_KEY_LEN)),
  TablePasswordLen: i16,
  TablePassword: secret(bytes('TablePasswordLen', limits.MAX_PRAVITE_TABLE_PASSWORD_LEN)),
  ReqRoundNum: i32,
  RoomId: i32,
  OwnerSeatID: i16,
  LeftRoundNum: i32,
  LeftPlayTime: u32,
  PlayerScoreInfoNum: i16,
  PlayerScoreInfo: list(i64, 'PlayerScoreInfoNum', limits.MAX_PRIVATE_TABLE_PLAYER_SCORE_INFO),
  MaxBeiNum: i16(256),
  IsCreaterFriend: i16(-1),
  /** Play mode, the owner's colour, and the stake in four bytes, the low one first. */
  ReserveLen: i16,
  Reserve: bytes('ReserveLen', limits.MAX_PRAVITE_TABLE_TRANS_LEN),
  SelfPrivateRoomGradeScore: i32,
});

/** A friends' room as the game server keeps it. */
export const TTarvoPrivateRoomInfo = record('TTarvoPrivateRoomInfo', {
  CreateUin: u32,
  CreateTime: u32,
  ExpTime: u32,
  OwnerUin: u32,
  RoomID: i32,
  PlayMode: i16,
  OwnerColor: i16,
  Jeton: i32,
  /** Seconds until the room closes. */
  LeftSecond: i32,
  Reserve0: i32,
  Reserve1: i32,
  Reserve2: i32,
  Reserve3: i32,
  Reserve4: i32,
  Reserve5: i32,
  Reserve6: i32,
  Reserve7: i32,
});

/** The bytes of a `TSoReplayRoundInfo`. */
export const TTarvoReplaySoRoundInfo = record('TTarvoReplaySoRoundInfo', {
  ReplayInfoLen: i16,
  ReplayInfo: bytes('ReplayInfoLen', limits.MAX_TARVO_REPLAY_INFO_LEN),
});

/** The bytes of a `TSoReplayPlayerInfo`, which names the seat once more. */
export const TTarvoReplaySoPlayerInfo = record('TTarvoReplaySoPlayerInfo', {
  SeatID: i8,
  ReplayInfoLen: i16,
  ReplayInfo: bytes('ReplayInfoLen', limits.MAX_TARVO_REPLAY_INFO_LEN),
});

const roomConfig = { SupportOb: ch, MaxRoundNum: u8, LordMaxScore: u32 };
export const TPrivateRoomConfigInfo = record('TPrivateRoomConfigInfo', roomConfig);
export const TPrivateRoomConfigInfoV2 = record('TPrivateRoomConfigInfoV2', {
  ...roomConfig,
  OrderPlayMode: ch,
  ForbidShare: i32,
  ForbidMulti: i32,
  ReserveParam3: i32,
  ReserveParam4: i32,
  ReserveParam5: i32,
  ReserveParam6: i32,
});

export const TNewGameSvrPrivateTableInfo = record('TNewGameSvrPrivateTableInfo', {
  AppointmentKey: sub(() => TAppointmentKey),
  CurRoundNum: i32,
  OwnerPlayerGameUin: u32,
  PrivateRoomConfigInfo: sub(() => TPrivateRoomConfigInfo),
  Finaltime: i32,
  MaxViewer: i32(10),
  MaxSwift: i32(16),
  PrivateRoomConfigInfoV2: sub(() => TPrivateRoomConfigInfoV2),
});
