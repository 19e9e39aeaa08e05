/*
 * Runs a chain of gifts in which the first is taken, by request or by purchase, and the rest move
 * up. A touch reaches `claim`, which blocks further touches; the message that the gifts were
 * fetched then starts the show: a badge flies to the level bar, the bar advances, the chain moves,
 * and `goOn` frees the touch again. The model's receive flag marks that such a show is due. A
 * failure skips the show and goes to `goOn` directly, and hiding the window clears the flag.
 */
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { openCompliancePanel } from '@/core/util/pages';
import {
  call,
  delay,
  easeInOut,
  type GameNode,
  moveTo,
  RichText,
  registerComponent,
  scaleTo,
  sequence,
} from '@/engine';
import { ENDLESSTYPE, type GiftStep } from '@/rewards/activities/EndlessGiftModel';
import { textOf } from '@/text';
import { ShopBuyMode } from '../shop/ShopBuyMode';
import { COLLECTED, GiftBar } from './GiftBar';
import { GiftChain } from './GiftChain';

const FLIGHT_SECONDS = 0.5;
const REST_SECONDS = 0.2;
const PAUSE = 0.5;
/** How large the collected thing arrives, by the layout. */
const ARRIVAL_SCALE = { Three: 1.9, Six: 2.5, None: 1 };

const model = () => DataModelManager.getModel('EndlessGiftModel');

/** The chain of gifts: the first can be taken, and the next ones follow. */
export class EndlessGiftPanel extends UIBaseWindow {
  _Title!: GameNode;
  _Time!: GameNode;
  _Three!: GameNode;
  _Six!: GameNode;
  _Level!: GameNode;
  _Flying!: GameNode;
  _Note!: GameNode;
  _End!: GameNode;
  _EndTitle!: GameNode;
  _EndText!: GameNode;

  /** Only one gift is taken at a time, and none while the chain moves. */
  private canClick = false;
  /** The gift that is being taken, and the next one where the player has touched that already. */
  private taken = 0;
  private wanted = 0;

  /**
   * Looked up at each use, because the type may differ from one opening to the next. Any type but
   * Three leads to the six-part layout.
   */
  private get chain(): GiftChain {
    const node = model().getEndlessType() === ENDLESSTYPE.Three ? this._Three : this._Six;
    return node.part(GiftChain);
  }

  private get bar(): GiftBar {
    return this._Level.part(GiftBar);
  }

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    // Both layouts are wired at loading, when it is still open which of them will be shown.
    for (const node of [this._Three, this._Six]) {
      const chain = node.getComponent(GiftChain);
      if (chain) chain.chosen = (gift) => this.claim(gift);
    }
    MessageCenter.addListen(this, this.showTime, MessageIDS.MsgID_UpdateEndlessGiftTime);
    MessageCenter.addListen(this, this.onFetched, MessageIDS.MsgID_FetchEndlessGiftResp);
  }

  override ShowWindow(_args?: undefined, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    const type = model().getEndlessType();
    // Without a kind of chain, or without the data for the level bar, there is nothing to draw, so
    // the window closes before any of it is touched.
    if (type === ENDLESSTYPE.None || !model().getExtraExpInfo()) {
      this.close();
      return;
    }
    this._Three.active = type === ENDLESSTYPE.Three;
    this._Six.active = type === ENDLESSTYPE.Six;
    this._End.active = this._Flying.active = false;
    // An animation left from an earlier showing would still run its callback and move the chain
    // that is filled below.
    this.stopAllActions();
    model().setIsReceive(false);
    setText(this._Title, nameOf(type));
    const note = this._Note.getComponent(RichText);
    if (note) note.text = textOf('EndlessGfit.Collect_Extra', { value: COLLECTED });
    this.bar.refresh();
    this.fill();
    // After `fill`, which may free the touch: `showEnd` blocks it again. In the other order a
    // finished chain could still be touched.
    if (model().getFinishState() || !model().getEnlessOpenState()) this.showEnd();
    else model().noticeEndlessLeftTime();
  }

  private stopAllActions(): void {
    this.node.stopAllActions();
    this._Flying.stopAllActions();
  }

  private fill(): void {
    this.chain.fill();
    this.wanted = 0; // it was touched where another one lies now
    this.goOn();
  }

  /** The next gift can be taken, and is where the player has touched it already. */
  private goOn(): void {
    this.canClick = !model().isDelivering;
    // A touch made too early is honoured only if that gift has become the first. If gift 5 was
    // touched while 4 was being taken, it is claimed as soon as 5 leads the chain; if another one
    // leads, the wish is dropped.
    const [next] = model().getEndlessGiftInfo();
    const isWanted = this.canClick && next?.rewardId === this.wanted;
    // Cleared before the claim, so that one touch never takes two gifts.
    this.wanted = 0;
    if (isWanted) this.claim(next);
  }

  private showTime({ leftTime, timeStr }: { leftTime: number; timeStr: string }): void {
    if (!this.node.active) return;
    setText(this._Time, leftTime > 0 ? timeStr : '0 s');
    if (leftTime <= 0) this.showEnd();
  }

  /**
   * The order of the tests decides: a locked gift and a running delivery are answered with a
   * notice, a free chain takes the gift, and otherwise the touch is remembered. A second touch on
   * the gift that is being taken is ignored, and a later wish replaces an earlier one.
   */
  private claim(gift: GiftStep): void {
    if (gift.lockState) toast(textOf('EndlessGfit.Collect_Previous'));
    else if (model().isDelivering) toast(textOf('EndlessGfit.Not_Click'));
    else if (this.canClick) this.take(gift);
    else if (gift.rewardId !== this.taken) this.wanted = gift.rewardId;
  }

  private take(gift: GiftStep): void {
    // Blocked before the request leaves, so a quick second touch cannot send another one.
    this.canClick = false;
    this.taken = gift.rewardId;
    const failed = () => this.goOn();
    // Success does nothing here, because the chain goes on with the message of the fetched gifts.
    // Only a failure has to free the touch at this point.
    if (gift.IsPayType) this.buy(gift, failed);
    else model().reqGetRewardEndlessGift(gift.rewardId, (isTaken) => !isTaken && failed());
  }

  private buy({ rewardId, payProductId, rewardList }: GiftStep, failed: () => void): void {
    // The payment is noted in the model before the rewards are shown. `failed` is left to the
    // purchase, for when it does not succeed.
    const paid = () => {
      model().notePaid(rewardId);
      model().showReceiveAwardPanel(true, rewardList);
    };
    ShopBuyMode.moneyPay(payProductId, paid, failed);
  }

  /** A gift that was taken is shown on its way: first what it adds to the level, then the gifts that follow. */
  private onFetched(isFetched: boolean): void {
    if (!this.node.active) return;
    // The tests run from strongest to weakest: a closed event ends everything, a running delivery
    // waits for a later message, and a failed fetch just frees the touch. With the receive flag
    // set the show begins; without it the gifts are drawn afresh, but only while no gift is being
    // taken.
    if (!model().getEnlessOpenState()) this.showEnd();
    else if (model().isDelivering) return;
    else if (!isFetched) this.goOn();
    else if (model().getIsReceive()) this.collect(() => this.bar.advance(() => this.moveUp()));
    else if (this.canClick) {
      // A gift may have been taken whose answer was lost.
      this.bar.refresh();
      this.fill();
    }
  }

  /** What the gift adds flies to the level. */
  private collect(done: () => void): void {
    const { first } = this.chain;
    // A gift that adds nothing to the level has no flight, yet `done` must still run or the chain
    // would stand still.
    if (!first?.gift?.extraExp) {
      done();
      return;
    }
    const { _Flying: flying } = this;
    // Badge and bar hang under different parents, so both middles are converted to the coordinates
    // of the flying thing's parent.
    const placeOf = ({ middle }: GameNode) => (flying.parent as GameNode).toLocal(middle.x, middle.y);
    const end = placeOf(this.bar._Collect);
    flying.position = placeOf(first._Badge);
    flying.scale = 1;
    flying.active = true;
    first.giveBadge(FLIGHT_SECONDS);
    // Runs alongside the movement started below, and both take 0.5 seconds. With the rest of 0.2
    // the bar collects after 0.7 seconds.
    flying.runAction(scaleTo(FLIGHT_SECONDS, ARRIVAL_SCALE[model().getEndlessType()]));
    const arrive = () => {
      flying.active = false;
      this.bar.collect();
      done();
    };
    flying.runAction(
      sequence(moveTo(FLIGHT_SECONDS, end.x, end.y, easeInOut), delay(REST_SECONDS), call(arrive)),
    );
  }

  private moveUp(): void {
    // The window may have been hidden or opened anew while the bar advanced; both clear the flag,
    // and the chain then stays where it is.
    if (!model().getIsReceive()) return;
    // Cleared before the chain moves, so that a further message does not play the same gift again.
    model().setIsReceive(false);
    const moved = () => {
      // Asked only after the chain has moved, so the last gift is seen to leave, and the end
      // follows half a second later. `canClick` stays false meanwhile.
      if (model().getFinishState())
        this.node.runAction(
          sequence(
            delay(PAUSE),
            call(() => this.showEnd()),
          ),
        );
      else this.goOn();
    };
    this.node.runAction(
      sequence(
        delay(PAUSE),
        call(() => this.chain.advance(moved)),
      ),
    );
  }

  private showEnd(): void {
    // Nothing in `showEnd` frees the touch again; that takes a later `goOn`, as when the window is
    // opened anew.
    this.canClick = false;
    const name = nameOf(model().getEndlessType());
    setText(this._EndTitle, name);
    setText(this._EndText, textOf('EndlessGfit.EndlessGfit_End_Tip', { value: name }));
    this._End.active = true;
  }

  _onEndOkTouchEnd(): void {
    this.close();
  }

  /** Opens what a purchase is subject to. */
  handler(): void {
    openCompliancePanel();
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    // A show cut short by hiding must not go on at the next message.
    model().setIsReceive(false);
    // Coins and backpack are fetched on the way out, since gifts taken here may have changed both.
    OnOnlyRefreshCoins();
    DataModelManager.getModel('BackpackDataModel').getBackpackData();
  }
}

const nameOf = (type: string) =>
  textOf(`EndlessGfit.${type === ENDLESSTYPE.Three ? 'Endless_Riches' : 'Cave_Treasure'}`);

registerComponent('EndlessGiftPanel', EndlessGiftPanel);
