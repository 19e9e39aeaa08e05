import { ConstDefine } from '@/core/const/ConstDefine';
import type { ItemId } from '@/core/const/itemKinds';
import { type WindowArgsOf, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UIManager } from '@/core/ui/UIManager';
import type { UsedItem } from '../board/records';
import type { GameInfoModel } from '../state/GameInfoModel';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import type { PlayerInfoModel } from '../state/PlayerInfoModel';
import { doubleRoll, endDoubling, setLuckyNumber } from '../state/turn';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A seat has so many items of a kind now. */
    InitSelfProps: [itemId: number, count: number, seat: number];
    /** A seat raises its shields (1), or drops them. */
    ShowAvoidKickProps: [seat: number, on: number];
  }
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The kind of the item in use, who uses it, and the roll that it gives. */
    WindowID_PropsAniInfoPanel: [itemId: number, seat: number, point: number];
  }
}

/** The board or the rules: whoever holds the state of the match. */
interface Host {
  gameModel: GameInfoModel;
  playerModel: PlayerInfoModel;
}

const { LuckyNumData, DoubleCastData, ControlCastData, AvoidKickData } = ConstDefine.PropsType;

/** An item is used. */
export const EventRoundItem = {
  DisposeEvent(host: Host, serverSeat: number, { ID, RoundItemData: data }: UsedItem): void {
    const { gameModel, playerModel } = host;
    const seat = playerModel.GetLocalSeatFrom(serverSeat, gameModel.playerNum);
    const player = playerModel.getPlayer(seat);
    const effect = itemEffects[ID.tvalue as ItemId] as Effect | undefined;
    if (player) effect?.(host, player, data);
  },
};

type Effect = (host: Host, player: PlayerInfoItem, data: UsedItem['RoundItemData']) => void;

/** What each kind of item does for who uses it. */
const itemEffects: Readonly<Record<ItemId, Effect>> = {
  [LuckyNumData]: ({ gameModel }, { seatId }, data) => {
    const point = data.LuckyNumData?.LuckyNum.tvalue ?? 0;
    setLuckyNumber(gameModel, Math.max(0, point));
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPlayerGoldDicePromt, [seatId, point], false);
  },
  [DoubleCastData]: (host, player, data) => useDoubling(host, player, data.DoubleCastData?.Point.tvalue ?? 0),
  [ControlCastData]: (_host, player, data) => useChoice(player, data.ControlCastData?.Point.tvalue ?? 0),
  [AvoidKickData]: (_host, player) => {
    player.AvoidKickSwitch = true;
    takeItem(player, AvoidKickData);
    MessageCenter.sendMessage(MessageIDS.MsgID_ShowAvoidKickProps, [player.seatId, 1]);
  },
};

function useDoubling({ gameModel }: Host, player: PlayerInfoItem, point: number): void {
  if (point !== 0) doubleRoll(gameModel, point);
  else endDoubling(gameModel);
  takeItem(player, DoubleCastData);
  announce(DoubleCastData, player, point);
}

function useChoice(player: PlayerInfoItem, point: number): void {
  announce(ControlCastData, player, point);
  takeItem(player, ControlCastData);
}

function announce(itemId: number, { seatId }: PlayerInfoItem, point: number): void {
  const args: WindowArgsOf<typeof windowID.WindowID_PropsAniInfoPanel> = [itemId, seatId, point];
  UIManager.getInstance().request({ id: windowID.WindowID_PropsAniInfoPanel, args, isRemark: true });
}

/** The item in use is no longer held. */
function takeItem(player: PlayerInfoItem, itemId: number): void {
  player.UseItemCount++;
  player.addUseItemCount(itemId);
  const count = Math.max(0, (player.getItemIdPropsCount(itemId) ?? 0) - 1);
  player.setItemIdPropsCount(itemId, count);
  MessageCenter.sendMessage(MessageIDS.MsgID_InitSelfProps, [itemId, count, player.seatId]);
}
