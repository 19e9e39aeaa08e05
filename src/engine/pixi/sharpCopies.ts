// The graphics card has copies of a picture for drawing it smaller, each half as large as the one before, and takes the
// nearest in size. Where that is too small it has to be enlarged, which blurs it: here the next larger one is taken then.
import { generateTextureBatchBitGl } from 'pixi.js';

/** Pictures that no card reads more of at once. */
const MOST_PICTURES = 32;
/** By how much a copy seems nearer than it is, in halvings. With 0.5 thin lines would begin to flicker. */
const NEARER = -0.4;

for (let pictures = 1; pictures <= MOST_PICTURES; pictures++) {
  const { fragment } = generateTextureBatchBitGl(pictures); // the library's own, which it keeps
  if (fragment?.main) fragment.main = fragment.main.replaceAll(', vUV)', `, vUV, ${NEARER})`);
}
