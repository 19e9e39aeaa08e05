// All sounds by their path under assets/.
import { FISHES } from './effects/fishes.mjs';
import { GIFTS } from './effects/gifts.mjs';
import { INTERFACE } from './effects/interface.mjs';
import { MATCH } from './effects/match.mjs';
import { POWERS } from './effects/powers.mjs';
import { REWARDS } from './effects/rewards.mjs';
import { fishMusic } from './music/fishes.mjs';
import { lobbyMusic } from './music/lobby.mjs';

const effects = { ...INTERFACE, ...MATCH, ...POWERS, ...REWARDS, ...GIFTS, ...FISHES };

export const EFFECTS = Object.fromEntries(Object.entries(effects).map(([name, recipe]) => [`sound/effect/${name}`, recipe]));
export const MUSIC = { 'sound/MainDuzAdadi': lobbyMusic, 'sound/effect/XXL/xxl_music': fishMusic };
