import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import type { Checkerboard } from '../board/Checkerboard';
import type { PickEvent } from '../board/records';
import { setLuckyNumber } from '../state/turn';
import { recordRoll } from './recordRoll';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A seat has picked an item up, has so many of its kind now, and took it from this square. */
    EventPick: [seat: number, itemId: number, count: number, squareIndex: number];
    /** The golden die shows the roll that a seat may use. */
    SetPlayerGoldDicePromt: [seat: number, point: number];
  }
}

const { PropsType, ControlMaxDiceNum } = ConstDefine;

/** An item is picked up. */
export const EventPick = {
  DisposeEvent(board: Checkerboard, _seat: number, event: PickEvent, squareIndex: number): void {
    const { gameModel, playerModel } = board;
    const seat = playerModel.GetLocalSeatFrom(event.SeatID.tvalue, gameModel.playerNum);
    const player = playerModel.getPlayer(seat);
    const [item] = event.Item.tvalue;
    if (!player || !item) return;
    const itemId = item.ID.tvalue;
    player.addItemIdPropsCount(itemId);
    if (itemId === PropsType.LuckyNumData) {
      giveLuckyNumber(board, seat, item.RoundItemData.LuckyNumData.LuckyNum.tvalue);
    }
    const count = player.getItemIdPropsCount(itemId) ?? 0;
    MessageCenter.sendMessage(MessageIDS.MsgID_EventPick, [seat, itemId, count, squareIndex], false);
  },
};

/** The seat rolls again, with the golden die. */
function giveLuckyNumber(board: Checkerboard, seat: number, point: number): void {
  const { gameModel, playerModel } = board;
  playerModel.CanContinueDice = true;
  setLuckyNumber(gameModel, Math.max(0, point));
  playerModel.ShowGoldPointAni = true;
  MessageCenter.sendMessage(MessageIDS.MsgID_SetPlayerGoldDicePromt, [seat, point], false);
  // A six has been recorded as the roll that it is.
  if (point !== ControlMaxDiceNum) recordRoll(board, point);
}
