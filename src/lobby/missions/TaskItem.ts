/*
 * Fills one row of the mission list and handles its buttons. initData chooses by status, match and
 * type which of them are seen, and leaves the video button to MissionAd. A touch sets isClicked,
 * which blocks further touches until initData runs again or a request to collect gets no answer.
 * Collecting goes from the request through its answer to the reward windows, and ends by fetching
 * the missions anew.
 */
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { FormatNum } from '@/core/util/amounts';
import { BoundComponent, type GameNode, ProgressBar, registerComponent, Sprite } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { E_MC_MISSION_TYPE, MISSION_EXPIRED, MISSION_STATUS } from '@/protocol/lobby/missions';
import type { Mission } from '@/rewards/TaskModel';
import { goodsFrame } from '@/shop/showGoods';
import { flyWon } from '@/shop/winnings';
import { textOf } from '@/text';
import { NoticeGotoController } from '../notice/NoticeGotoController';
import { MissionAd } from './MissionAd';

const { IN_PROGRESS, DONE, COLLECTED } = MISSION_STATUS;

/** Where the button stands that makes room for a video. */
const ABOVE_AD = 38;

/** The pile of coins that stands for an amount. */
const coinStyle = (count: number) => (count < 100 ? 0 : count < 1000 ? 1 : 4);

const windows = () => UIManager.getInstance();

/** One mission: how far it is, what it pays, and what the player can do about it. */
export class TaskItem extends BoundComponent {
  _Name!: GameNode;
  _Reward!: GameNode;
  _Count!: GameNode;
  _Bar!: GameNode;
  _Progress!: GameNode;
  _Go!: GameNode;
  _Collect!: GameNode;
  _Playing!: GameNode;
  _Collected!: GameNode;
  _Ad!: GameNode;

  private m_Data!: Mission;
  /** The player has acted on what is shown. */
  private isClicked = false;

  initData(mission: Mission): void {
    this.m_Data = mission;
    this.isClicked = false;
    const { Status, Progress, Condition, MissionIndex, MissionType, RewardInfoList } = mission;
    setText(
      this._Name,
      DataModelManager.getModel('TaskModel').getTaskNameByCfg(MissionIndex, Condition) ?? '',
    );
    // Only the first reward is pictured, though showRewards later goes through all of them. With
    // an empty list the picture stays as it was and the count is 0.
    const [reward] = RewardInfoList;
    const goods = DataModelManager.getModel('GoodsModel');
    // The amount picks the pile: 99 coins give 0, 100 to 999 give 1, and 1000 or more give 4.
    const style = reward && goods.getGoodsStyle(reward.ItemID, coinStyle(reward.ItemCount));
    const picture = this._Reward.getComponent(Sprite);
    if (style && picture) picture.frame = goodsFrame(style);
    setText(this._Count, `x${FormatNum(reward?.ItemCount ?? 0)}`);
    const bar = this._Bar.getComponent(ProgressBar);
    // Progress may run past the goal: 7 of 5 is shown as 5/5 with a full bar.
    const done = Math.min(Progress, Condition);
    // A goal of 0 counts as reached, which also avoids dividing by it.
    if (bar) bar.progress = Condition > 0 ? done / Condition : 1;
    setText(this._Progress, `${done}/${Condition}`);
    const isRunning = Status === IN_PROGRESS;
    // Go and Playing share one status and differ by whether a match is on. That is asked only
    // here, so the row follows a change with its next initData.
    this._Go.active = isRunning && !SceneManager.isInMatch();
    this._Playing.active = isRunning && SceneManager.isInMatch();
    this._Collect.active = Status === DONE;
    this._Collected.active = Status === COLLECTED;
    const canWatch =
      isRunning && !SceneManager.isInMatch() && MissionType === E_MC_MISSION_TYPE.E_DAILY_MISSION;
    // offerFor itself turns the node of _Ad on or off, as a daily mission may still have no offer
    // or pay nothing extra for a video.
    if (canWatch) this._Ad.getComponent(MissionAd)?.offerFor(mission);
    else this._Ad.active = false;
    // Has to come after offerFor, which settles whether _Ad is seen. Without a video the button
    // goes back to 0, so a row that is filled again does not keep the raised place.
    this._Go.y = this._Ad.active ? ABOVE_AD : 0;
  }

  _onGoTouchEnd(): void {
    if (this.isClicked) return;
    this.isClicked = true;
    windows().HideWindow(windowID.WindowID_TaskPanel);
    NoticeGotoController.goto(this.m_Data.JumpLink);
  }

  _onCollectTouchEnd(): void {
    if (this.isClicked) return;
    // Set before the request goes out, so that a second touch does not ask for the same reward
    // while the answer is on its way.
    this.isClicked = true;
    const hall = MirvoFacade.getHallManager();
    const { MissionID, MissionType } = this.m_Data;
    hall.ReqGetRewardMsgPara(MissionID, MissionType, (_result, answer) => {
      if (!answer) this.isClicked = false; // he can try again
      // Without an answer code is undefined and neither branch below runs: no reward and no
      // message.
      const { tvalue: code } = answer?.ResultID ?? {};
      if (answer && code === 0) {
        const rewards = answer.RewardInfoList.tvalue;
        SceneManager.whenInLobby(() =>
          showRewards(rewards.map(({ ItemID, ItemCount }) => [ItemID.tvalue, ItemCount.tvalue])),
        );
      } else if (answer) {
        // An expired mission has its own text; every other code but 0 shares the general one.
        const reason = code === MISSION_EXPIRED ? 'Task_Timeout' : 'Task_get_award_failed';
        toast(textOf(`TaskPanel.${reason}`));
      }
      // Runs after success, refusal and silence alike, and does not wait for the reward windows.
      hall.reqFetchMissionMsgPara(true, false);
    });
  }
}

/** One reward after the other; each flies to where the player finds it. */
function showRewards([first, ...others]: [itemId: number, itemNum: number][]): void {
  // Ends the chain when no reward is left, and opens nothing for an empty list.
  if (!first) return;
  const [itemId, itemNum] = first;
  windows().CommonOpenReceiveAwardPanel({
    rewardInfo: [{ itemId, itemNum }],
    // The next window is opened from the callback of the one before, so two rewards never ask for
    // it at once. For rewards A and B the order is: window A, A flies, window B, B flies.
    callback: () => {
      flyWon({ id: itemId, count: itemNum });
      showRewards(others);
    },
  });
}
registerComponent('TaskItem', TaskItem);
