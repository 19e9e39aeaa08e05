/*
 * Adds stars to the ordinary game panel: arrivals and captures each bring some, and the counts
 * stand beside the seats. A message starts two things that run apart from each other: a timer that
 * refreshes the seat's count, and a star that flies from the square to the seat's flag and there
 * sets off the celebration. The counts are worked out anew from the player model each time, so the
 * effects carry no score that could be lost. Starting and reconnecting both go through showStars.
 */
import { PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { setText } from '@/core/ui/setText';
import {
  Animation,
  call,
  type GameNode,
  instantiate,
  moveTo,
  type Point,
  registerComponent,
  scaleTo,
  sequence,
} from '@/engine';
import { playThen } from '../token/playThen';
import { GamePanel } from './GamePanel';
import type { PlayerStar } from './PlayerStar';

const seconds = { count: 0.8, flight: 0.2, swell: 0.2 };

/** How far from the flag a star ends its flight, and what it is worth appears. */
const beside = { star: { x: 0, y: -126 }, worth: { x: 2, y: 44 } };

/** The game panel of the small board, where stars win the match. */
export class MiniGamePanel extends GamePanel {
  stars!: PlayerStar;
  effects!: GameNode;

  private readonly rules = DataModelManager.getModel('MiniGameModel');

  override onLoad(): void {
    super.onLoad();
    MessageCenter.addListen(
      this,
      ([seat, place]) => this.winStars(seat, place, this.rules.finishScore),
      MessageIDS.MsgID_PlayerChessArrive,
    );
    MessageCenter.addListen(
      this,
      ([seat, place, count]) => this.winStars(seat, place, count * this.rules.kickScore),
      MessageIDS.MsgID_PlayerKick,
    );
  }

  /** Everybody begins without any. */
  showPlayerStar(): void {
    this.showStars(() => 0);
  }

  /** Shows what everybody has won so far. */
  onReconnect(): void {
    // Stars still in flight can go, since the counts below come from the model. The loop runs over
    // a copy, as destroying an effect may change the list of children.
    for (const effect of [...this.effects.children]) effect.destroy();
    this.showStars((seat) => this.getCurrentStarCount(seat));
  }

  onReplay(): void {
    this.stars.hideAllPlayerStar();
  }

  /**
   * If finishScore were 5 and kickScore 2, two arrivals and three captures would give 2 * 5 + 3 *
   * 2 = 16. An empty seat has 0.
   */
  getCurrentStarCount(seat: number): number {
    const player = this.playerModel.getPlayer(seat);
    const { finishScore, kickScore } = this.rules;
    return player ? player.arrivedCount * finishScore + player.KickCount * kickScore : 0;
  }

  private showStars(countOf: (seat: number) => number): void {
    const { stars } = this;
    // PlayerStar adds 1 to this, so -1 without rules gives seat 0 the first picture.
    stars.setPlayerStarColor(this.gameCtrl?.getColorIndex() ?? -1);
    for (const { seatId, playerState } of this.playerModel.players()) {
      if (playerState === PlayerStates.PS_Leave) continue;
      stars.showPlayerStar(seatId);
      stars.setPlayerStarCurrentCount(seatId, countOf(seatId));
      stars.setPlayerStarTotalCount(seatId, this.rules.winSettleScore);
    }
  }

  /** A star flies from a square to the seat that has won it. */
  private winStars(seat: number, place: Point, gain: number): void {
    // The total is read when the timer fires, not now; `gain` serves only the floating text.
    const count = () => this.stars.setPlayerStarCurrentCount(seat, this.getCurrentStarCount(seat));
    this.scheduleOnce(count, seconds.count);
    this.show('MinimapGame/tarvo_xx', place, (star) => {
      const flag = this.stars.getPlayerStarFlag(seat);
      if (!flag) {
        star.destroy();
        return;
      }
      // The flag hangs under another node than the effects, so its place goes through world
      // coordinates. With the flag at (100, 300) there, the star stops at (100, 174) and its worth
      // appears at (102, 344).
      const { x, y } = flag.toWorld();
      const target = this.effects.toLocal(x, y);
      const arrive = () => {
        star.destroy();
        this.celebrate(flag, target, gain);
      };
      const end = moveTo(seconds.flight, target.x + beside.star.x, target.y + beside.star.y);
      star.runAction(sequence(end, call(arrive)));
    });
  }

  /** Tells what a star is worth. */
  private celebrate(flag: GameNode, { x, y }: Point, gain: number): void {
    const end = (effect: GameNode) => effect.destroy();
    this.show('FlutterScore', { x: x + beside.worth.x, y: y + beside.worth.y }, end, `+${gain}`);
    this.show('MinimapGame/tarvo_bd1', { x, y }, end);
    flag.runAction(sequence(scaleTo(seconds.swell, 1.3), scaleTo(seconds.swell, 1)));
  }

  /** Plays an effect once; `then` decides what becomes of it. */
  private show(name: string, place: Point, then: (effect: GameNode) => void, text = ''): void {
    ResourceLoader.loadRes(`prefabs/${name}`, 'prefab', (_error, prefab) => {
      // The panel may be gone by the time the prefab has loaded.
      if (!prefab || !this.isValid) return;
      const effect = instantiate(prefab);
      this.effects.addChild(effect);
      effect.position = place;
      const label = effect.getChildByName('gold');
      if (label) setText(label, text);
      const animation = effect.getComponent(Animation);
      if (animation) playThen(animation, animation.defaultClip, () => then(effect));
    });
  }
}

registerComponent('MiniGamePanel', MiniGamePanel);
