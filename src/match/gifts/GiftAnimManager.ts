import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { SpineManager } from '@/core/res/SpineManager';
import {
  Animation,
  Component,
  call,
  easeInOut,
  instantiate,
  moveTo,
  type Point,
  type Prefab,
  registerComponent,
  sequence,
} from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '../online/seatNotices';
import '../online/tableServices';
import '../seats/SeatContact';
import { tableLayout } from '../state/tableLayout';
import { playThen } from '../token/playThen';
import type { CharmGift, Gift } from './charmModel';
import './charmModel';
import { placingOf } from './placing';

/** What one player throws at another. */
interface Throw {
  sender: number;
  receiver: number;
  gift: CharmGift;
  count: number;
}

/** How long a gift flies, in s. */
const MoveTime = 0.7;
/** Speed at which it appears. */
const HASTE = 1.2;

const charm = () => DataModelManager.getModel('charmModel');
const roster = () => DataModelManager.getModel('PlayerInfoModel');
const plus = (a: Point, b: Point): Point => ({ x: a.x + b.x, y: a.y + b.y });

/** Shows the gifts that are thrown at the table, one after the other; several of one kind fly side by side. */
export class GiftAnimManager extends Component {
  /** The first one is on screen. */
  private readonly giftItemList: Throw[] = [];
  /** How many of the first one have hit. */
  private finishedCount = 0;

  override onLoad(): void {
    charm().loadCharmSetting();
    MessageCenter.addListen(this, this.afterSendGift, MessageIDS.MsgID_Updatecharm);
    MessageCenter.addListen(this, this.initSendGiftInfo, MessageIDS.MsgID_AIUseMagicEmoji);
  }

  private afterSendGift({ SrcUin, DstUin, ItemID }: Gift): void {
    const startPlayer = roster().getSeatIDByUIN(SrcUin);
    const targetPlayer = roster().getSeatIDByUIN(DstUin);
    if (startPlayer === 0) charm().playerList.shift();
    if (startPlayer === undefined || targetPlayer === undefined) return;
    this.initSendGiftInfo({ startPlayer, targetPlayer, ItemID });
  }

  private initSendGiftInfo({ startPlayer, targetPlayer, ItemID }: PayloadOf<'AIUseMagicEmoji'>): void {
    const sender = roster().getPlayer(startPlayer);
    if (!sender || sender.isBlockGift) return;
    const { gift, count } = charm().thrownBy(ItemID);
    if (gift) this.addShowGift({ sender: startPlayer, receiver: targetPlayer, gift, count });
    else MirvoFacade.getLogger().error(`nobody knows the gift ${ItemID}`);
  }

  addShowGift(thrown: Throw): void {
    this.giftItemList.push(thrown);
    if (this.giftItemList.length === 1) this.showGifts();
  }

  private showGifts(): void {
    const [thrown] = this.giftItemList;
    if (!thrown) return;
    this.finishedCount = 0;
    const { gift, count } = thrown;
    const path = SpineManager.getInstance().getCharmPrefabUrl(gift.animation);
    ResourceLoader.loadRes(path, 'prefab', (_error, prefab) => {
      if (!this.isValid) return;
      if (!prefab) {
        this.nextGift();
        return;
      }
      this.fly(thrown, prefab, true);
      const another = () => this.fly(thrown, prefab, false);
      if (count > 1) this.schedule(another, gift.timeInterval, count - 2);
    });
  }

  private nextGift(): void {
    this.giftItemList.shift();
    this.showGifts();
  }

  /** The first one appears, and is heard as it hits; those behind it only fly. */
  private fly(thrown: Throw, prefab: Prefab, isFirst: boolean): void {
    const { sender, receiver, gift } = thrown;
    const { places, seat: scale } = tableLayout();
    const middle = (seat: number): Point => {
      const { x, y } = places[seat] ?? { x: 0, y: 0 };
      return { x: x / scale, y: y / scale };
    };
    const { side, from, to, hit } = placingOf(gift.animation, receiver);
    const target = plus(middle(receiver), to);

    const sounds = UISoundManager.getInstance();
    sounds.playEffect(AudioEffectName.Effect_emoji_pop);
    const node = instantiate(prefab);
    this.node.addChild(node);
    node.scaleX = side;
    node.position = plus(middle(sender), from);
    const animation = node.part(Animation);

    const hits = () => {
      animation.speed = 1;
      node.position = plus(target, hit);
      if (isFirst && sounds.canPlayEffect()) {
        sounds.playSound(`sound/effect/emoji/tarvo_emoj_${gift.animation}`);
      }
      playThen(animation, gift.animation, () => {
        node.destroy();
        if (isFirst && receiver === 0) {
          MessageCenter.sendMessage(MessageIDS.MsgID_TipsHereSendGift, sender);
        }
        this.finishedCount++;
        if (this.finishedCount === thrown.count) this.nextGift();
      });
    };
    const flies = () => {
      animation.play('weiyi');
      node.runAction(sequence(moveTo(MoveTime, target.x, target.y, easeInOut), call(hits)));
    };
    animation.speed = HASTE;
    if (isFirst) playThen(animation, 'chuxian', flies);
    else flies();
  }
}

registerComponent('GiftAnimManager', GiftAnimManager);
