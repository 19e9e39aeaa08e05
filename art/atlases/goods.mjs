// Everything that a player can own or be given, as the shop, the backpack and rewards show it. The names are those of the goods table.
import { INK } from '../look/colours.mjs';
import { BUBBLES } from '../pieces/bubbles.mjs';
import { dieWaiting } from '../pieces/dice.mjs';
import { emoji, scene, shadow } from '../pieces/scenes.mjs';
import { drawingData, emoji as thing } from '../tools/sources.mjs';
import { packs } from './packs.mjs';

/**
 * Every picture here is a square of this side. The coordinates in the drawings are written out for
 * 128 and do not follow when it changes.
 */
const SIZE = 128;
/**
 * Places a finished drawing, given as data for the link, inside another one. Without a height it
 * becomes a square.
 */
const image = (data, x, y, w, h = w) => `<image href="${data}" x="${x}" y="${y}" width="${w}" height="${h}"/>`;

const COIN = '1fa99', BAG = '1f4b0', GEM = '1f48e';
/** Coins on the table: x, y and size of each, from behind. */
const coins = (...places) => scene(SIZE, SIZE, () => [shadow(64, 112, 100), ...places.map(([x, y, size, code = COIN]) => emoji(code, x, y, size))]);

/**
 * The drawing is asked for at twice its size, 208 for 104, so that it stays sharp when the atlas
 * is scaled by 1.5. It is centred: (128 - 104) / 2 leaves 12 on each side. The list given to the
 * scene holds a promise here, not text.
 */
const skin = (svg, size = 104) => scene(SIZE, SIZE, () => [drawingData(svg, 2 * size).then((data) => image(data, (SIZE - size) / 2, (SIZE - size) / 2, size))]);
/**
 * Unlike `skin`, this returns a picture with its own `draw`, because the chat bubble has to be
 * drawn before it can be put into a scene.
 */
const bubble = (name) => ({
  w: SIZE,
  h: SIZE,
  draw: async () => {
    // The name must be that of an entry "bg_bubble_<name>". As the lookup waits until the picture
    // is drawn, a wrong name fails only then, not when the module loads.
    const drawn = await BUBBLES[`bg_bubble_${name}`].draw();
    // The scene is made only for its drawing, so its `draw` is called at once and the size is
    // taken from the object around. The bubble of 120 x 96 lies in the middle: 4 free at the
    // sides, 16 above and below.
    return scene(SIZE, SIZE, () => [drawingData(drawn, 240).then((data) => image(data, 4, 16, 120, 96))]).draw();
  },
});

/** A small table in a theme's colours, with its sign. */
const theme = (above, below, code) => scene(SIZE, SIZE, () => [
  `<linearGradient id="theme" x2="0" y2="1"><stop stop-color="${above}"/><stop offset="1" stop-color="${below}"/></linearGradient><rect x="8" y="8" width="112" height="112" rx="26" fill="${INK.deep}"/><rect x="13" y="13" width="102" height="102" rx="21" fill="url(#theme)"/>`,
  emoji(code, 28, 28, 72),
]);

/**
 * The lighter wood is for the front and the closed lid, the darker for the open lid and the band
 * along the bottom. Gold is for the straps and the lock.
 */
const WOOD = ['#b8651f', '#7c3a0c'], GOLD = '#ffc21a';
/** A chest, closed or open. */
const chest = (isOpen) => scene(SIZE, SIZE, () => [
  shadow(64, 114, 108),
  isOpen ? emoji(COIN, 24, 22, 44) : '',
  isOpen ? emoji(COIN, 58, 18, 48) : '',
  isOpen
    ? `<path d="M16 44V34Q16 8 42 8H86Q112 8 112 34V44z" fill="${WOOD[1]}" stroke="${INK.deep}" stroke-width="5" opacity=".96" transform="translate(0 -4) scale(1 .62)"/>`
    : `<path d="M14 62V50Q14 22 42 22H86Q114 22 114 50V62z" fill="${WOOD[0]}" stroke="${INK.deep}" stroke-width="5"/><path d="M34 24V62M94 24V62" stroke="${GOLD}" stroke-width="9"/>`,
  `<rect x="14" y="60" width="100" height="50" rx="9" fill="${WOOD[0]}" stroke="${INK.deep}" stroke-width="5"/><rect x="17" y="88" width="94" height="19" rx="6" fill="${WOOD[1]}"/><path d="M34 62V108M94 62V108" stroke="${GOLD}" stroke-width="9"/><rect x="51" y="52" width="26" height="30" rx="7" fill="${GOLD}" stroke="${INK.deep}" stroke-width="4"/><circle cx="64" cy="65" r="5" fill="${INK.deep}"/>`,
]);

/**
 * Two goods have another name than their dice skin. All others are looked up as they are:
 * "classic" becomes "default", while "cat" stays "cat".
 */
const DICE = { classic: 'default', mechanical: 'machinery' };
/**
 * These names end up in the picture names, "img_skin_dice_<name>". After the change of names
 * above, each must be a skin that `dieWaiting` can draw; it is called for all of them while this
 * module loads.
 */
const dice = ['classic', 'aidkit', 'airdrop', 'cat', 'chick', 'christmas', 'cricket', 'cupid', 'jewelry', 'mechanical', 'planet'];
/**
 * Not the same goods as the dice: "diwali" is only here, and "aidkit", "chick" and "mechanical"
 * are only there. "classic" is turned into "default" where the list is used.
 */
const bubbles = ['classic', 'airdrop', 'cat', 'christmas', 'cricket', 'cupid', 'diwali', 'jewelry', 'planet'];

/**
 * In piles, later places cover earlier ones, so the order of the arguments is the order of depth:
 * `img_coin_6` paints the bag first and then two coins in front of it. Pictures from `packs` are
 * the very same objects as in the atlases of the packs, so a change there shows here too, and
 * renaming one there leaves its goods picture undefined.
 */
export const goods = {
  scale: 1.5,
  pictures: {
    img_single_coin_light: thing(COIN, SIZE),
    img_coin_1: coins([26, 28, 76]),
    img_coin_2: coins([10, 34, 68], [50, 38, 70]),
    img_coin_3: coins([30, 10, 66], [8, 44, 68], [52, 46, 70]),
    img_coin_4: coins([12, 12, 60], [56, 12, 60], [4, 50, 62], [62, 52, 62], [30, 42, 70]),
    img_coin_5: coins([22, 8, 92, BAG]),
    img_coin_6: coins([18, 2, 94, BAG], [4, 66, 50], [72, 68, 50]),
    img_coin_7: coins([2, 8, 76, BAG], [52, 8, 76, BAG], [6, 70, 48], [40, 72, 50], [76, 70, 48]),
    img_diamond_1: coins([28, 30, 74, GEM]),
    img_diamond_2: coins([8, 34, 66, GEM], [54, 34, 66, GEM]),
    img_diamond_3: coins([32, 12, 62, GEM], [8, 44, 64, GEM], [56, 44, 64, GEM]),
    img_diamond_4: coins([6, 22, 66, GEM], [54, 20, 70, GEM], [30, 42, 70, GEM]),
    img_diamond_5: coins([10, 8, 58, GEM], [58, 8, 58, GEM], [4, 46, 62, GEM], [62, 46, 62, GEM], [32, 34, 66, GEM]),
    img_diamond_6: coins([34, 0, 60, GEM], [6, 20, 60, GEM], [62, 20, 60, GEM], [2, 56, 60, GEM], [66, 56, 60, GEM], [33, 42, 64, GEM]),
    icon_exchange: thing('1f0cf', SIZE),
    icon_treasurechest: chest(false),
    icon_treasurechest_2: chest(true),
    // A pack is known by the emoji that stands for it in the chat.
    img_emoji_theme_man: packs.ArabMan.pictures.zhaoshou,
    img_emoji_theme_woman: packs.ArabWoman.pictures.feiwen,
    img_emoji_theme_vividaduz: packs.Bovo.pictures.mojing,
    img_gift_balloon: thing('1f388', SIZE),
    img_gift_bomb: thing('1f4a3', SIZE),
    img_gift_ghost: thing('1f47b', SIZE),
    img_gift_happybirthday: thing('1f382', SIZE),
    img_none_name_items: thing('1f381', SIZE),
    ...Object.fromEntries(dice.map((name) => [`img_skin_dice_${name}`, skin(dieWaiting(DICE[name] ?? name, 1))])),
    ...Object.fromEntries(bubbles.map((name) => [`img_skin_bubble_${name}`, bubble(name === 'classic' ? 'default' : name)])),
    img_skin_theme_classic: theme('#8a6bff', '#4d2bd1', '1f3b2'),
    img_skin_theme_neon: theme('#ff5fd2', '#3a1a8f', '1f303'),
    img_skin_theme_cricket: theme('#7be08a', '#1f9a49', '1f3cf'),
    img_skin_theme_airdrop: theme('#ffd28a', '#d98e3b', '1f4e6'),
    img_skin_theme_christmas: theme('#bfe6ff', '#2f7fd1', '1f384'),
  },
};
