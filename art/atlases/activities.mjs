// What only the windows of the activities show.
import { emoji } from '../tools/sources.mjs';

export const activities = {
  scale: 1.5,
  pictures: {
    img_hammer: emoji('1f528', 72), // collected with the endless gifts
  },
};
