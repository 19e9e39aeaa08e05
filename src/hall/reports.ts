/*
 * Sends the hall requests whose outcome the caller may ignore: experience, reports of players, the
 * device token and the record of a locally played seat. Each is signed with the player's identity,
 * filled and passed to `ask`. The seat's record takes a detour through `flowOf`, which reads a
 * tuple purely by position. The order of `SeatOfRound` and the cuts in `flowOf` therefore have to
 * change together.
 */
import { Version } from '@/core/util/Version';
import { clock } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CReqDeviceTokenMsgPara } from '@/protocol/lobby/assistant';
import { CReqAddItemMsgPara, CReqReportMsgPara } from '@/protocol/lobby/common';
import { CReqReportNewRoundFlowMsgPara } from '@/protocol/lobby/roundFlow';
import { ask, type DoneOf } from './send';
import { getPlayerInfo, signed } from './signed';

/**
 * Stands in for a `done` that the caller leaves out, because `ask` needs a callback.
 */
const nothing = () => {};

/** Why a player is reported. */
export interface PlayerReport {
  ReportedUin: number;
  ReportedNick: string;
  Reason: string;
  /**
   * Left out, it is sent as an empty text.
   */
  SubReason?: string;
}

/** What the hall is told, and experience for sharing. */
export const reports = {
  /** Asks for the experience that belongs to a value of `RequestExpID`. */
  ReqAddExpMsgPara(ConfigID: number, done: DoneOf<typeof CReqAddItemMsgPara> = nothing) {
    ask(signed(new CReqAddItemMsgPara()).fill({ ConfigID }), done);
  },

  /** Reports another player. */
  reqReportMsgPara(report: PlayerReport, done: DoneOf<typeof CReqReportMsgPara> = nothing) {
    const { ReportedUin, ReportedNick, Reason, SubReason = '' } = report;
    const request = signed(new CReqReportMsgPara());
    ask(request.fill({ ReportedUin, ReportedNick, Reason, SubReason }), done);
  },

  /** Counts one seat of a game that was played on this device. */
  reqReportNewRoundFlow(seat: SeatOfRound | null | undefined) {
    // Without a seat nothing is sent, only logged.
    if (!seat) {
      MirvoFacade.getLogger().info('HallManager reqReportNewRoundFlow data = null');
      return undefined;
    }
    ask(signed(new CReqReportNewRoundFlowMsgPara()).fill(flowOf(seat)), nothing);
  },

  /** Tells where push messages for this device go. */
  reqResportDeviceToken(DeviceToken: string, done: DoneOf<typeof CReqDeviceTokenMsgPara> = nothing) {
    ask(signed(new CReqDeviceTokenMsgPara()).fill({ DeviceToken }), done);
  },
};

/** How one seat of a local game went, in the order in which it waits on the device. */
export type SeatOfRound = readonly [
  kind: number,
  round: string,
  playerKind: number,
  madeAt: number,
  seconds: number,
  seats: number,
  rolls: number,
  captures: number,
  usedItems: number,
  place: number,
  end: number,
  playState: number,
  captured: number,
  pickedLucky: number,
  pickedDouble: number,
  pickedControl: number,
  pickedShield: number,
  /** 1 won, 2 lost, -1 neither. */
  outcome: number,
  usedDouble: number,
  usedControl: number,
  usedShield: number,
  scene: number,
  pickedItems: number,
  launched: number,
  moves: number,
  tokensOut: number,
  tokensHome: number,
  gameSubType: number,
];

/**
 * Reads the 28 places in three cuts: 0 to 12, 13 to 20 and 21 to 27. A new place in the middle
 * shifts all that follow, so the bounds of both slices and the index 11 below would have to move
 * with it.
 */
function flowOf(seat: SeatOfRound) {
  // The gaps skip `madeAt`, which is not sent, and `playState`, which is read below as `seat[11]`.
  const [kind, round, playerKind, , seconds, seats, rolls, captures, usedItems, place, end, , captured] =
    seat;
  const [lucky, double, control, shield, outcome, usedDouble, usedControl, usedShield] = seat.slice(13, 21);
  // The cast holds because the only text in the tuple, `round`, is at place 1, outside this cut.
  const [scene, pickedItems, launched, moves, tokensOut, tokensHome, gameSubType] = seat.slice(
    21,
  ) as number[];
  const { gameid, channelid } = getPlayerInfo();
  // The V fields are texts, and whatever is missing or 0 becomes '0', while 3 becomes '3'.
  const text = (value: unknown) => String(value || 0);
  // `EventTime` is the moment of sending in whole seconds, not `madeAt`. At most one of `Win`,
  // `Lose` and `Equal` is 1: an outcome of 2 gives 0, 1, 0, and an unlisted one leaves all three
  // at 0. `ExtraInfo1` includes the tokens that are home, so 2 out and 1 home give 3, with 1 in
  // `ExtraInfo2`.
  return {
    EventTime: Math.floor(clock.now() / 1000),
    GameIDBefore: gameid,
    RoundTime: seconds,
    Win: Number(outcome === 1),
    Lose: Number(outcome === 2),
    Equal: Number(outcome === -1),
    SceneID: scene,
    RoundID: round,
    Channel: channelid,
    ClientVer: Version.Current.VersionName,
    K1: kind,
    K3: place,
    K4: end,
    K5: rolls,
    K6: captures,
    K7: pickedItems,
    K8: usedItems,
    K9: seat[11],
    K10: '0',
    V1: text(captured),
    V2: text(lucky),
    V3: text(double),
    V4: text(control),
    V5: text(shield),
    V6: text(usedDouble),
    V7: text(usedControl),
    V8: text(usedShield),
    V9: text(playerKind),
    V10: text(seats),
    V11: text(launched),
    ExtraInfo1: (tokensOut ?? 0) + (tokensHome ?? 0),
    ExtraInfo2: tokensHome,
    ExtraInfo3: moves,
    ExtraInfo8: gameSubType,
  };
}
