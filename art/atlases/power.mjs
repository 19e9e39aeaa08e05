// The items of power games, and what explains them.
import { ITEMS, STORIES } from '../pieces/items.mjs';

export const power = { scale: 2, pictures: { ...ITEMS, ...STORIES }, sheets: { items: /^item_/ } };
