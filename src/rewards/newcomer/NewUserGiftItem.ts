import type { GoodsStyle } from '@/core/config/GoodsModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { FormatCoins2 } from '@/core/util/amounts';
import { BoundComponent, type GameNode, registerComponent, Sprite } from '@/engine';
import { consumeType } from '@/protocol/goods';
import { setIcon } from '@/shop/showGoods';
import { daysText } from '@/shop/timeLeft';
import { textOf } from '@/text';
import { type DayState, stateOfDay } from '../days';
import type { DayReward } from '../NewUserActivityModel';

const activity = () => DataModelManager.getModel('NewUserActivityModel');
const styleOf = ({ ItemID, ItemNum }: DayReward) =>
  DataModelManager.getModel('GoodsModel').CountGetStyle(ItemID, ItemNum);

export const isTreasureBox = (reward: DayReward): boolean =>
  Number(styleOf(reward)?.type) === ConstDefine.goodsType.TreasureBox;

/** One of a new player's first days, and its gift. */
export class NewUserGiftItem extends BoundComponent {
  _DayLab!: GameNode;
  _DetailGiftLab!: GameNode;
  _GiftIconSpr!: GameNode;
  _CollectBtn!: GameNode;
  _CollectLabel!: GameNode;
  _DisableCollectBtn!: GameNode;
  _DisableCollectLabel!: GameNode;
  _CollectedSpr!: GameNode;
  _Today!: GameNode;

  collect = () => {};

  show(reward: DayReward): void {
    setText(this._DayLab, `${textOf('NewUserText.NewPlayerBonus_Day')} ${reward.DayIndex}`);
    const style = styleOf(reward);
    this._GiftIconSpr.active = !!style;
    if (style) setIcon(this._GiftIconSpr.getComponent(Sprite), style);
    setText(this._DetailGiftLab, style ? describe(style, reward) : '');
    const action = textOf(
      isTreasureBox(reward)
        ? 'SharePresentLottery.Lobby_Lottery_Btn_spin'
        : 'NewUserText.NewPlayerBonus_Collect',
    );
    setText(this._CollectLabel, action);
    setText(this._DisableCollectLabel, action);
    const { loginDays, rewardDetail } = activity();
    this.showState(stateOfDay(reward.DayIndex, loginDays, rewardDetail));
    this._Today.active = reward.DayIndex === loginDays;
  }

  private showState(state: DayState): void {
    this._CollectBtn.active = state === 'today';
    this._CollectedSpr.active = state === 'collected';
    this._DisableCollectBtn.active = state === 'later';
  }

  _onCollectBtnTouchEnd(): void {
    this.collect();
  }
}

/** What a gift is called, with how much or how long. */
function describe(style: GoodsStyle, { ItemNum }: DayReward): string {
  const name = textOf(style.name);
  if (Number(style.type) === ConstDefine.goodsType.TreasureBox) return name;
  if (style.consumeType === consumeType.Time) return `${name}(${daysText(ItemNum)})`;
  if (style.consumeType === consumeType.Number) return `${name} x ${FormatCoins2(ItemNum)}`;
  return textOf('label_text.Item_Duration_Permanent');
}

registerComponent('NewUserGiftItem', NewUserGiftItem);
