import { GoodsCfgId } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { setText } from '@/core/ui/setText';
import { showEach } from '@/core/ui/showEach';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, type Prefab, registerComponent, ScrollView, TO_THE_RIGHT } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { ClickSubTypes, ReportType } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { EM_SHOW_TYPE } from '@/protocol/lobby/activityCenter';
import { flyWon, isSkin, showWon, type Won, wear } from '@/shop/winnings';
import { textOf } from '@/text';
import type { DayReward } from '../NewUserActivityModel';
import { isTreasureBox, NewUserGiftItem } from './NewUserGiftItem';

/** From this day on the list begins further down. */
const LATE_DAY = 5;
const LATE_OFFSET = 0.35;

const windows = () => UIManager.getInstance();
const activity = () => DataModelManager.getModel('NewUserActivityModel');

/** The gifts of a new player's first days. The last one stands below the others, always in sight. */
export class NewUserGiftPanel extends UIBaseWindow {
  _Content!: GameNode;
  _LastDay!: GameNode;
  _EventTimeLab!: GameNode;
  _CloseBtn!: GameNode;

  /** One day of the list. */
  row!: Prefab;

  /** An answer is awaited. */
  private isAsking = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.draw, MessageIDS.MsgID_ChangeLanguage);
    MessageCenter.addListen(this, this.draw, MessageIDS.MsgID_UpdateUserRedDot);
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    this.isAsking = false;
    this.draw();
    activity().refresh(); // a new day may have begun
    const scroll = this._Content.parent?.getComponent(ScrollView);
    if (activity().loginDays >= LATE_DAY) scroll?.scrollToOffset(0, this._Content.height * LATE_OFFSET, 0.1);
    else scroll?.scrollToTop();
  }

  private draw(): void {
    if (!this.node.active) return;
    const rewards = activity().rewardInfo ?? [];
    const last = rewards.at(-1);
    showEach(this._Content, this.row, rewards.slice(0, -1), (row, reward) => this.fill(row, reward));
    this._LastDay.active = last !== undefined;
    if (last) this.fill(this._LastDay, last);
    setText(
      this._EventTimeLab,
      `${textOf('NewUserText.NewPlayerBonus_EventTime')} ${inOneLine(activity().eventTime())}`.trim(),
    );
  }

  private fill(node: GameNode, reward: DayReward): void {
    const item = node.getComponent(NewUserGiftItem);
    if (!item) return;
    item.show(reward);
    item.collect = () => this.collect();
  }

  /** The hall gives what is due today. */
  private collect(): void {
    if (this.isAsking) return;
    this.isAsking = true;
    MirvoFacade.getHallManager().reqGetNewbieReward((_result, answer) => {
      this.isAsking = false;
      if (!answer) return; // the line was lost: the player hears what has become of it
      if (answer.ResultID.tvalue !== 0) {
        activity().refresh();
        const text = textOf('DailyBonus.Lobby_Bonus_collect_failed');
        if (this.isValid) windows().alertTips({ text, confirom_cb: () => this.close() });
        return;
      }
      const { DayIndex, ItemID, ItemNum } = answer.Reward;
      this.take(DayIndex.tvalue);
      SceneManager.whenInLobby(() => this.handOut({ id: ItemID.tvalue, count: ItemNum.tvalue }));
    }, activity().shownDay);
  }

  private take(day: number): void {
    const model = activity();
    model.take(day);
    const reward = model.rewardInfo?.find(({ DayIndex }) => DayIndex === day);
    if (reward && reward === model.rewardInfo?.at(-1)) {
      model.showType = EM_SHOW_TYPE.EM_SHOW_TYPE_CLOSE;
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateUserGiftIcon);
    }
    if (!reward || !isTreasureBox(reward)) return;
    const { CountryID } = DataModelManager.getModel('SessionModel');
    SNSReport.notifyReport(ReportType.ClickSnsType, ClickSubTypes.CST_LuckyBoxBtn_click, CountryID);
  }

  /** Coins and skins fly to where the player finds them, and the window makes room for them. */
  private handOut(won: Won): void {
    showWon(won, () => {
      wear(won);
      const isCoins = DataModelManager.getModel('GoodsModel').isGoodsType(won.id, GoodsCfgId.Gold);
      if (!isCoins && !isSkin(won.id)) return;
      flyWon(won);
      this.close();
    });
  }

  _onCloseBtnTouchEnd(): void {
    this.close();
  }
}
/** Dates run to the right in every language, and stay together. */
const inOneLine = (dates: string) =>
  dates ? `${TO_THE_RIGHT}${dates.trim().replaceAll(' ', '\u00a0')}` : '';

registerComponent('NewUserGiftPanel', NewUserGiftPanel);
