import { assign } from '@/base/assign';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import * as svr from '@/protocol/gamesvr';
import { beginMatch } from '../state/turn';
import { play } from '../state/way';
import { userEnter } from './seatPlayers';
import { localSeat } from './seats';

type RoomEvent = InstanceType<typeof svr.TGameEvent>;

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Another match at the same table begins. */
    GameStart: undefined;
  }
}

const { GAME_EVENT_ID: Event, TLV_TYPE: Unit } = svr;

/** What happens at the table, as far as it matters here. */
const handlers: { readonly [id: number]: (event: RoomEvent) => void } = {
  [Event.EGEID_SITDOWN]: takeCard,
  [Event.EGEID_RELOGIN]: takeCard,
  [Event.EGEID_OFFLINE]: noteAbsence,
  [Event.EGEID_STANDUP]: OnOtherStandUp,
  [Event.EGEID_GAME_START]: OnGameStart,
  [Event.EGEID_MONEY_CHANGE]: OnMoneyChange,
};

export function onHandleRoomEventMessage({
  roomEventID,
  roomEvent,
}: {
  roomEventID: number;
  roomEvent: RoomEvent;
}): void {
  handlers[roomEventID]?.(roomEvent);
}

function takeCard({ OtherInfo }: RoomEvent): void {
  userEnter(svr.unitOf(OtherInfo.tvalue, Unit.EM_DN_TLV_PLAYERDETAIL));
}

/** A friend who is away is not ready, either. */
function noteAbsence({ SeatID }: RoomEvent): void {
  const seat = localSeat(SeatID.tvalue);
  const player = DataModelManager.getModel('PlayerInfoModel').getPlayer(seat);
  if (!player) return;
  assign(player, { isAway: true, isReady: false });
  MessageCenter.sendMessage(MessageIDS.MsgID_NotifyUserReady, seat);
}

function OnOtherStandUp({ SeatID }: RoomEvent): void {
  const seat = localSeat(SeatID.tvalue);
  const { isFinishGame } = DataModelManager.getModel('GameInfoModel');
  if (seat < 0) return;
  MessageCenter.sendMessage(MessageIDS.MsgID_OnOtherExit, {
    localseatID: seat,
    isFinishedGame: isFinishGame,
  });
}

function OnGameStart({ TableID }: RoomEvent): void {
  const game = DataModelManager.getModel('GameInfoModel');
  game.reconnectState = false;
  beginMatch(game);
  UISoundManager.getInstance().stopMusic();
  MessageCenter.sendMessage(MessageIDS.MsgID_ClearTakeOffTips);
  // Friends are told by a notice of their own.
  if (game.isPrivateRoom()) return;
  startAgain();
  game.tableId = TableID.tvalue;
}

/** Starts the other match at the same table that the player has asked for. */
export function startAgain(): void {
  if (!DataModelManager.getModel('PlayerInfoModel').replayfun) return;
  play();
  MessageCenter.sendMessage(MessageIDS.MsgID_GameStart);
  UIManager.getInstance().hideLoading();
}

function OnMoneyChange({ SeatID, OtherInfo }: RoomEvent): void {
  const change = svr.unitOf(OtherInfo.tvalue, Unit.EM_DN_TLV_MONEY_CHANGE_INFO);
  if (!change) return;
  DataModelManager.getModel('PlayerInfoModel').setPlyaerMoney(SeatID.tvalue, change.MoneyCurValue.tvalue);
}
