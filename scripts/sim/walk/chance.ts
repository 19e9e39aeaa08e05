import { seededRandom } from '@/engine';

let draw = seededRandom(0);

/** What happens on a walk is drawn from its own numbers: a game that draws more or less leads nobody elsewhere. */
export const chance = {
  /** The same number is the same walk. */
  begin(number: number): void {
    draw = seededRandom(number);
  },
  /** Whether something happens that does so often. */
  is: (probability: number) => draw() < probability,
  /** Anything below `most`. */
  upTo: (most: number) => most * draw(),
  pick: <Thing>(things: readonly Thing[]) => things[Math.floor(draw() * things.length)] as Thing,
  /** One of them, each as often as its weight says. */
  weighed<Thing extends { weight: number }>(things: readonly Thing[]): Thing {
    let at = draw() * things.reduce((sum, { weight }) => sum + weight, 0);
    for (const thing of things) {
      at -= thing.weight;
      if (at < 0) return thing;
    }
    return things[0] as Thing;
  },
};
