// What is given in the lobby's chat: each plays a little scene there.
import { emoji } from '../tools/sources.mjs';

const SIZE = 170;

export const gifts = {
  scale: 1.5,
  pictures: {
    zhadan: emoji('1f4a3', SIZE),
    boom: emoji('1f4a5', SIZE),
    xiaogui: emoji('1f47b', SIZE),
    qiqiu: emoji('1f388', SIZE),
    dangao: emoji('1f382', SIZE),
    popper: emoji('1f389', SIZE),
  },
};
