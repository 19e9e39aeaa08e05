import { isCounted } from '@/core/session/countedCoins';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { type GameNode, instantiate, type Point, type Prefab, world } from '@/engine';
import { UISoundManager } from '../audio/UISoundManager';
import { AudioEffectName } from '../const/AudioEffectName';
import { MessageCenter } from '../event/MessageCenter';
import { MessageIDS } from '../event/MessageIDS';
import { ResourceLoader } from '../res/ResourceLoader';
import type { FlyingCoin } from './FlyingCoin';

declare module '../event/MessageIDS' {
  interface EventPayloads {
    /** What the coins that have landed add to the balance on display. */
    AddCoin: number;
  }
}

const COINS = 5;
const SECONDS_APART = 0.1;
const ABOVE_THE_REST = 100;

/** Carries a reward into the coin counter: a few coins fly there one after the other, however much they stand for. */
export class FlyCionCtrl {
  private static instance?: FlyCionCtrl;

  static getInstance(): FlyCionCtrl {
    FlyCionCtrl.instance ??= new FlyCionCtrl();
    return FlyCionCtrl.instance;
  }

  /** Coins in the air, and what those that have landed meanwhile were worth. */
  private m_CionCount = 0;
  private m_Moneys = 0;

  /** Flies `amount` x `count` coins from a point of the scene's "Canvas" to a node. */
  playMoveCion(amount: number, count: number, start: Point, target: GameNode, finished?: () => void): void {
    this.m_CionCount += COINS;
    ResourceLoader.loadRes('prefabs/Cion', 'prefab', (_error, prefab) => {
      if (!prefab || !world.canvas || !target.isValid) {
        this.takeDown(COINS);
        finished?.();
        return;
      }
      // The counter never shows more than the player will have.
      const share = isCounted(amount * count) ? 0 : (amount * count) / COINS;
      const to = target.toWorld();
      const end = world.canvas.toLocal(to.x, to.y);
      for (let i = 0; i < COINS; i++) {
        const coin = this.launch(prefab, world.canvas, start, share);
        if (i === COINS - 1 && finished) coin.gone = finished;
        coin.fly(i * SECONDS_APART, end);
      }
    });
  }

  private launch(prefab: Prefab, canvas: GameNode, { x, y }: Point, share: number): FlyingCoin {
    const node = instantiate(prefab);
    node.setPosition(x, y);
    canvas.addChild(node, ABOVE_THE_REST);
    const coin = node.part<FlyingCoin>('FlyingCoin');
    coin.landed = (arrived) => {
      this.takeDown(1);
      if (arrived) this.show(share);
    };
    return coin;
  }

  private takeDown(coins: number): void {
    this.m_CionCount -= coins;
    if (this.m_CionCount === 0) this.m_Moneys = 0;
  }

  /** The last coin of all brings the server's balance. */
  private show(share: number): void {
    if (this.m_CionCount === 0) OnOnlyRefreshCoins();
    else {
      this.m_Moneys += share;
      MessageCenter.sendMessage(MessageIDS.MsgID_AddCoin, Math.floor(this.m_Moneys));
    }
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_fei_jin_bi);
  }
}
