import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import * as so from '@/protocol/logic';
import type { QvStruct } from '@/records';
import { noteRoll } from '../state/turn';
import { onHandleNotifyGameReplay } from './replay';
import { sendCharmGift } from './tableServices';

const { TARVO_MSG_REQUEST_TYPE: Request, TLV_TYPE } = so;
const { ControlCastData } = ConstDefine.PropsType;

/**
 * The game's client of the game server. What a player does leaves here at once, and nobody waits for an answer: what
 * comes of it is told to the whole table.
 */
export class GameSoManager {
  private readonly game = DataModelManager.getModel('GameInfoModel');
  private readonly players = DataModelManager.getModel('PlayerInfoModel');

  /** Takes over a running match as the server describes it. */
  readonly onHandleNotifyGameReplay = onHandleNotifyGameReplay;
  /** Gives a player at the table a present. */
  readonly sendCharmGift = sendCharmGift;

  /** Rolls, with the chosen item (1) or without; says whether the roll may be undone, and whether it undoes the last one. */
  requestCast(itemCount = 0, enableRecall = 0, doRecall = 0): void {
    const { game, players } = this;
    const { requstItemID: itemId, controlPoint } = players;
    const forced = game.GMDiceCount;
    let canRecall = enableRecall;
    if (forced > 0) noteRoll(game, game.CurSeat, game.LastPrposDiceCount > 0 ? 2 * forced : forced);
    const items: InstanceType<typeof so.TRoundItem>[] = [];
    if (itemCount === 1 && itemId !== 0) {
      const item = new so.TRoundItem().fill({ ID: itemId, Num: 1 });
      if (itemId === ControlCastData && controlPoint !== 0) {
        item.RoundItemData.ControlCastData.Point.tvalue = controlPoint;
        noteRoll(game, game.CurSeat, controlPoint);
        canRecall = 0;
      }
      items.push(item);
    }
    const recall = { EnableRecall: canRecall, DoRecall: doRecall };
    const price = doRecall ? [so.shownPrice(game.nextRecallPrice)] : [];
    const cast = new so.TCMD_REQUEST_CAST().fill({
      Reserve: forced,
      LeftPreCastNum: game.preDiceCounts.length,
      RoundItem: items,
      TLVInfo: [{ Value: [TLV_TYPE.EM_UP_TLV_RECALL_RECAST, recall] }, ...price],
    });
    players.ClearPropsPoint();
    this.sendGameMessage(Request.CMD_REQUEST_CAST, cast);
  }

  requestTakeOff(tokenIndex: number): void {
    const takeOff = new so.TCMD_REQUEST_TAKE_OFF().fill({ PlaneID: tokenIndex });
    this.sendGameMessage(Request.CMD_REQUEST_TAKE_OFF, takeOff);
  }

  requestMove(tokenIndex: number): void {
    this.sendGameMessage(Request.CMD_REQUEST_MOVE, new so.TCMD_REQUEST_MOVE().fill({ PlaneID: tokenIndex }));
  }

  /** Has the server play for this player (1), or ends that (0). */
  requestTrust(on: 0 | 1): void {
    this.game.GMDiceCount = 0;
    this.sendGameMessage(Request.CMD_REQUEST_TRUST, new so.TCMD_REQUEST_TRUST().fill({ Trust: on }));
  }

  /** Uses an item outside of a roll. */
  requestUseItem(kind: number): void {
    const use = new so.TCMD_REQUEST_USE_ROUND_ITEM().fill({ RoundItem: { ID: kind, Num: 1 } });
    this.players.ClearPropsPoint();
    this.sendGameMessage(Request.CMD_REQUEST_USE_ROUND_ITEM, use);
  }

  /** Asks for the item that a share has earned. */
  requestHandselfProps(): void {
    this.sendGameMessage(Request.CMD_REQUEST_PRESENT_ITEM, new so.TCMD_REQUEST_PRESENT_ITEM());
  }

  /** The owner of a friends' room starts the match. */
  requestPrivateRoomGameStart(): void {
    this.sendGameMessage(Request.CMD_REQUEST_START_GAME, new so.TCMD_REQUEST_START_GAME());
  }

  /** Tells the table what the player has put on: his bubble, then his dice, each in four bytes. */
  requestUpdateSkinInfo(serverSeat: number): void {
    const { bubbleSkinId, diceSkinId } = DataModelManager.getModel('BackpackDataModel');
    const skins = new DataView(new ArrayBuffer(8));
    skins.setInt32(0, bubbleSkinId);
    skins.setInt32(4, diceSkinId);
    const update = new so.TCMD_REQUEST_UPDATE_SKIN_INFO().fill({
      Skin: { SeatID: serverSeat, Info: new Uint8Array(skins.buffer) },
    });
    this.sendGameMessage(Request.CMD_REQUEST_UPDATE_SKIN_INFO, update);
  }

  /** Buys items of a kind, so many as one purchase brings, for the price that the player sees. */
  requestBuyItemInStore(kind: number, count: number, price: number): void {
    const purchase = new so.TCMD_REQUEST_BUY_ITEM_IN_STORE().fill({
      RoundItem: { ID: kind, Num: count },
      TLVInfo: [so.shownPrice(price)],
    });
    this.sendGameMessage(Request.CMD_REQUEST_BUY_ITEM_IN_STORE, purchase);
  }

  /** Gives 0 when the request has left. */
  sendGameMessage(type: number, body: QvStruct): number {
    const envelope = new so.SoReqMsgTV().fill({ Type: type });
    envelope.Value.setMember(type, body);
    MirvoFacade.getLogger().info(`sendGameMessage + type = ${type}`);
    return MirvoFacade.getCore().sendMessageToGameSo(type, envelope);
  }
}
