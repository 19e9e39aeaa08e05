import type { GoodsStyle } from '@/core/config/GoodsModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import type { WindowArgs } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { setText } from '@/core/ui/setText';
import { showEach } from '@/core/ui/showEach';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { FormatCoins2 } from '@/core/util/amounts';
import { type GameNode, Layout, type Prefab, registerComponent, ScrollView, Sprite } from '@/engine';
import { consumeType } from '@/protocol/goods';
import { textOf } from '@/text';
import { amountOf, goodsName, rewardStyle, setIcon, showReward } from './showGoods';

type Received = WindowArgs['WindowID_ReceiveAward'];
type Several = Extract<Received, [{ goodsId: number; count: number }[], ...unknown[]]>;
type One = Exclude<Received, Several>;

const isSeveral = (received: Received): received is Several => Array.isArray(received[0]);

/** Rewards that stand side by side without scrolling. */
const SIDE_BY_SIDE = 3;
const GAPS = { wide: 65, narrow: 20 };

/** Shows what the player has just received. */
export class ReceiveAwardPanel extends UIBaseWindow {
  _Single!: GameNode;
  _Several!: GameNode;
  _Icon!: GameNode;
  _Name!: GameNode;
  _Describe!: GameNode;
  _TipsUsed!: GameNode;
  _TipsUseProps!: GameNode;
  _Content!: GameNode;

  /** One of several rewards. */
  cell!: Prefab;

  private callbackFunc?: () => void;

  override get wantsAnswer(): boolean {
    return true;
  }

  override ShowWindow(received: Received, callback?: (window: GameNode) => void): void {
    super.ShowWindow(received, callback);
    this._Several.active = isSeveral(received);
    this._Single.active = !isSeveral(received);
    const isShown = isSeveral(received) ? this.showSeveral(received) : this.showOne(received);
    // There is nothing to tell the player, and nothing that he has closed.
    if (!isShown) this.close();
  }

  private showOne([id = '', count, title, closed, , text, isForMatches = true, picture]: One): boolean {
    const style = rewardStyle(id);
    const isInMatch = SceneManager.isInMatch();
    if (!style || (isInMatch && !isForMatches)) return false;
    this.callbackFunc = closed;
    this._Describe.active = !!text;
    if (text) setText(this._Describe, text);
    setIcon(this._Icon.getComponent(Sprite), picture ? { ...style, localUrl: picture } : style);
    const isCashCard = Number(style.type) === ConstDefine.goodsType.CashCard;
    this._TipsUsed.active = isCashCard;
    if (isCashCard) setText(this._TipsUseProps, textOf(style.awardName ?? ''));
    setText(this._Name, title || nameOf(style, count, isCashCard));
    return true;
  }

  private showSeveral([rewards, closed]: Several): boolean {
    if (rewards.length === 0) return false;
    this.callbackFunc = closed;
    const { _Content: row } = this;
    const known = rewards.filter(({ goodsId }) => rewardStyle(goodsId));
    showEach(row, this.cell, known, (cell, { goodsId, count }) => showReward(cell, { id: goodsId, count }));
    const scrolls = rewards.length > SIDE_BY_SIDE;
    const layout = row.getComponent(Layout);
    if (layout) layout.gap = scrolls ? GAPS.narrow : GAPS.wide;
    const scroll = row.parent?.getComponent(ScrollView);
    if (scroll) scroll.enabled = scrolls;
    if (scrolls) scroll?.scrollToOffset(0, 0);
    else row.x = 0; // in the middle
    return true;
  }

  _onBtnGreatTouchEnd(): void {
    this.closePanel();
  }

  /** What follows may show the next reward here. */
  private closePanel(): void {
    const { callbackFunc } = this;
    this.close();
    this.callbackFunc = undefined;
    callbackFunc?.();
  }
}

function nameOf(style: GoodsStyle, count: number, isCashCard: boolean): string {
  const isSkin = DataModelManager.getModel('GoodsModel').isGoodsType(style.id, GoodsCfgId.Skin);
  const name = goodsName(style);
  if (isCashCard || isSkin) return name;
  const isForDays = style.consumeType === consumeType.Time;
  return `${name} ${isForDays ? amountOf(style, count) : `x${FormatCoins2(count)}`}`;
}

registerComponent('ReceiveAwardPanel', ReceiveAwardPanel);
