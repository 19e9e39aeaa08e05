import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import type { Checkerboard } from '../board/Checkerboard';
import type { GenItemEvent } from '../board/records';
import { exists } from '../state/exists';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A new item, and the server's number of its place. */
    EventGenItem: [itemId: number, place: number];
  }
}

/** New items appear on the board. */
export const EventGenItem = {
  DisposeEvent(board: Checkerboard, _seat: number, { ItemPosInfoNum, ItemPosInfo }: GenItemEvent): void {
    for (const { ItemID, ItemPos } of ItemPosInfo.tvalue.slice(0, ItemPosInfoNum.tvalue)) {
      if (!exists('square', ItemPos.tvalue, board.grids.length)) continue;
      MessageCenter.sendMessage(MessageIDS.MsgID_EventGenItem, [ItemID.tvalue, ItemPos.tvalue], false);
    }
  },
};
