import { ConstDefine } from '@/core/const/ConstDefine';
import { consumeType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { ServerTime } from '@/core/util/ServerTime';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { BackpackItemInfo } from '@/shop/BackpackDataModel';
import { goodsFrame } from '@/shop/showGoods';
import { timeLeft } from '@/shop/timeLeft';
import { textOf } from '@/text';

const { LUCKY_BOX_ID, goodsType } = ConstDefine;
const { Dice, Bubble, Theme, Prop, Gift } = goodsType;

const skins: readonly number[] = [Dice, Bubble, Theme];
/** What is used elsewhere. */
const taken: readonly number[] = [Prop, Gift];

/** Something that the player owns. */
export class BackpackItem extends BoundComponent {
  _Picture!: GameNode;
  _Name!: GameNode;
  _Time!: GameNode;
  _Using!: GameNode;
  _UseBtn!: GameNode;
  _GoBtn!: GameNode;
  _OpenBtn!: GameNode;

  /** The player wants to use it where it belongs. */
  goToUse: (item: BackpackItemInfo) => void = () => {};
  private item!: BackpackItemInfo;

  initItem(item: BackpackItemInfo): void {
    this.item = item;
    const { itemID, itemType, name } = item;
    const style = DataModelManager.getModel('GoodsModel').getGoodsStyle(itemID);
    setFrame(this._Picture, style ? goodsFrame(style) : 'emoji/chat_face_0');
    setText(this._Name, style ? textOf(style.name) : name);
    const isBox = itemID === LUCKY_BOX_ID;
    const isSkin = skins.includes(itemType);
    const isWorn = DataModelManager.getModel('BackpackDataModel').getUsingSkinId(item) === itemID;
    const canGo = taken.includes(itemType) && !isBox;
    this._OpenBtn.active = isBox && (item.openTime ?? 0) <= ServerTime.now() / 1000;
    this._UseBtn.active = isSkin && !isWorn;
    this._GoBtn.active = canGo;
    this._Using.active = !isBox && !canGo && (isWorn || !isSkin);
    this.updateTime();
  }

  /** How many there are, or how long it lasts; a box that waits says until when. */
  updateTime(): string {
    const { itemID, num, validTime, openTime = 0 } = this.item;
    const style = DataModelManager.getModel('GoodsModel').getGoodsStyle(itemID);
    const isWaiting = itemID === LUCKY_BOX_ID && openTime > ServerTime.now() / 1000;
    const isCounted = style?.consumeType === consumeType.Number && itemID !== LUCKY_BOX_ID;
    const text = isCounted ? `x${num}` : timeLeft(isWaiting ? openTime : validTime);
    setText(this._Time, isWaiting ? textOf(style?.describe ?? '', { num: text }) : text);
    return text;
  }

  _onUseBtnTouchEnd(): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_UseSkin, [this.item.itemID, true]);
  }

  _onGoBtnTouchEnd(): void {
    this.goToUse(this.item);
  }

  _onOpenBtnTouchEnd(): void {
    MirvoFacade.getHallManager().reqOpenTreasureMsgPara();
  }
}
registerComponent('BackpackItem', BackpackItem);
