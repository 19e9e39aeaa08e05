import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { moderator } from '@/core/ui/moderator';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';
import { Component, type GameNode, instantiate, type Point, type Prefab, registerComponent } from '@/engine';
import { textOf } from '@/text';
import type { KickPlayerGold } from './KickPlayerGold';
import { gainPlace, takeTurn } from './seatGains';

/** Seconds for which a label is there, and after which the coins on it have faded. */
const SHOWN = 3;
const READ = 2.4;
/** Below the prizes, from their upper edge: where there is one, and where there are two. */
const belowPrizes = { one: -150, two: -230 };

/** Shows where the coins go when a capture costs some, and warns who can't pay for the next one. */
export class KickPlayerReward extends Component {
  private readonly game = DataModelManager.getModel('GameInfoModel');
  private readonly roster = DataModelManager.getModel('PlayerInfoModel');
  private goldPrefab: Prefab | null = null;
  /** Labels that were shown, for the next capture. */
  private readonly goldList: GameNode[] = [];

  override onLoad(): void {
    ResourceLoader.loadRes('prefabs/KickPlayerGold', 'prefab', (_error, prefab) => {
      this.goldPrefab = prefab ?? null;
    });
    MessageCenter.addListen(this, this.onMessage, MessageIDS.MsgID_EventKickBean);
  }

  onMessage([captor, victim, left]: PayloadOf<'EventKickBean'>): void {
    const { kickCostBean, kickRewardBean, firstPoolBean, secondPoolBean, playerNum } = this.game;
    const [winner, loser] = [captor, victim].map((seat) => this.roster.GetLocalSeatFrom(seat, playerNum));
    if (kickCostBean > 0) {
      const isPoor = loser === ConstDefine.MyLocalSeatID && left < kickCostBean;
      this.tellSeat(-kickCostBean, loser, isPoor ? this.offerCoins : undefined);
    }
    if (kickRewardBean > 0) this.tellSeat(kickRewardBean, winner);
    const forPrizes = firstPoolBean + secondPoolBean;
    if (forPrizes > 0) this.fillPrizes(forPrizes);
  }

  private tellSeat(value: number, seat = -1, end?: () => void): void {
    if (seat < 0) return;
    const show = () => this.showGold(value, gainPlace(seat), end);
    const wait = takeTurn(seat, READ);
    if (wait > 0) this.scheduleOnce(show, wait);
    else show();
  }

  private fillPrizes(coins: number): void {
    const callback = (window: GameNode) => {
      const y = this.game.playerNum > 2 ? belowPrizes.two : belowPrizes.one;
      const plate = window.findDeep('ShowAnimation') ?? window;
      const close = () => UIManager.getInstance().HideWindow(windowID.WindowID_PrizePanel);
      this.showGold(coins, { x: 0, y }, close, plate);
    };
    moderator.open('remark', { id: windowID.WindowID_PrizePanel, args: SHOWN, callback });
  }

  /** Shows coins at a point of the panel, or of another node, and then calls `end`. */
  showGold(value: number, point: Point, end?: () => void, parent = this.node): void {
    if (!this.goldPrefab) return;
    const label = this.goldList.pop() ?? instantiate(this.goldPrefab);
    parent.addChild(label);
    label.setPosition(point.x, point.y);
    label.getComponent<KickPlayerGold>('KickPlayerGold')?.show(value);
    TimerManager.addTimeCallBack(SHOWN, () => {
      if (!this.isValid) return;
      label.active = false;
      this.goldList.push(label);
      end?.();
    });
  }

  private readonly offerCoins = () =>
    moderator.ask('sequel', () => {
      // Before a result there is no next capture.
      if (this.game.isFinishGame) return;
      UIManager.getInstance().CommonOpenShopAlert({
        tipContent: textOf('AlertText.Kicked_Player_Not_Enough_Coins'),
      });
    });
}

registerComponent('KickPlayerReward', KickPlayerReward);
