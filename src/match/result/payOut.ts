import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { FormatCoins2 } from '@/core/util/amounts';
import type { FlyingCoin } from '@/core/widgets/FlyingCoin';
import { delay, easeOut, type GameNode, instantiate, type Label, over, sequence } from '@/engine';

const COINS = 7;
const SECONDS_APART = 0.07;
/** From the first coin's start to its arrival. */
const FIRST_SECONDS = 0.5;
const COUNT_SECONDS = 0.6;

const chink = () => UISoundManager.getInstance().playEffect(AudioEffectName.Effect_fei_jin_bi);

/** Lets the coins that a player has won fly from one node to another, and counts them there. */
export function payOut(won: number, from: GameNode, to: GameNode, label: Label): void {
  const show = (coins: number) => {
    label.text = `+${FormatCoins2(Math.round(coins))}`;
  };
  show(0);
  label.node.stopAllActions();
  label.node.runAction(
    sequence(
      delay(FIRST_SECONDS),
      over(COUNT_SECONDS, () => (part) => show(won * part), easeOut),
    ),
  );
  ResourceLoader.loadRes('prefabs/Cion', 'prefab', (_error, prefab) => {
    if (!prefab || !to.isValid) return;
    const start = from.toWorld();
    for (let index = 0; index < COINS; index++) {
      const coin = instantiate(prefab);
      coin.position = to.toLocal(start.x, start.y);
      to.addChild(coin);
      const flying = coin.part<FlyingCoin>('FlyingCoin');
      flying.landed = (arrived) => arrived && chink();
      flying.fly(index * SECONDS_APART, { x: 0, y: 0 });
    }
  });
}
