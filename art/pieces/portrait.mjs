// Portraits of people on coloured discs, and who they are.
import { picture, upTo } from '../look/svg.mjs';
import { emojiData } from '../tools/sources.mjs';

/**
 * Makes round portraits from emoji and lists them by name for players and computer players. A
 * person is a pair of code parts; person puts a skin tone between them, decides by BUSTS whether
 * shoulders show, and hands the code to portrait. That returns a size and a draw function, so the
 * emoji is fetched only when a portrait is drawn. The tables are built while the module loads, so
 * the lists above them must already be filled.
 */
const DISCS = ['#ffc6ff', '#ffd166', '#9bf6ff', '#caffbf', '#ffadad', '#bdb2ff', '#ffe5a0', '#a0e8d5'];
const MAN = '-200d-2642-fe0f', WOMAN = '-200d-2640-fe0f';
const as = (thing) => `-200d-${thing}`;

/** People by their code points: what stands before the tone of the skin, and after it. */
const HEADS = [
  ['1f468'], ['1f469'], ['1f471', MAN], ['1f471', WOMAN], ['1f9d4', MAN], ['1f467'], ['1f474'], ['1f475'], ['1f466'], ['1f473', WOMAN], ['1f473', MAN], ['1f9d1'],
  ['1f468', as('1f9b0')], ['1f469', as('1f9b0')], ['1f468', as('1f9b1')], ['1f469', as('1f9b1')], ['1f468', as('1f9b3')], ['1f469', as('1f9b3')], ['1f468', as('1f9b2')], ['1f9d2'],
];
/** Those who are drawn with their shoulders. */
const BUSTS = [
  ['1f9d5'], ['1f934'], ['1f478'], ['1f977'], ['1f9b8', MAN], ['1f9b8', WOMAN], ['1f9d9', MAN], ['1f9d9', WOMAN], ['1f9dd', MAN], ['1f9dd', WOMAN], ['1f9b9', MAN], ['1f9b9', WOMAN],
  ['1f46e', MAN], ['1f46e', WOMAN], ['1f482', MAN], ['1f575', MAN], ['1f575', WOMAN], ['1f477', MAN], ['1f477', WOMAN], ['1f468', as('1f33e')], ['1f469', as('1f33e')], ['1f468', as('1f373')], ['1f469', as('1f373')],
  ['1f468', as('1f393')], ['1f469', as('1f393')], ['1f468', as('1f3a4')], ['1f469', as('1f3a4')], ['1f468', as('1f3a8')], ['1f469', as('1f3a8')], ['1f468', as('1f527')], ['1f469', as('1f527')],
  ['1f468', as('1f680')], ['1f469', as('1f680')], ['1f468', as('1f692')], ['1f469', as('1f692')], ['1f468', as('2708-fe0f')], ['1f469', as('2708-fe0f')], ['1f9db', MAN], ['1f9db', WOMAN],
];
const TONES = ['1f3fb', '1f3fd', '1f3fe', '1f3fc', '1f3ff'];

const SIZE = 100; // the frame around it is 128

/** A picture of somebody on a disc. Shoulders reach down to its edge. */
export function portrait(code, disc, { shoulders = false } = {}) {
  // A bust is wider than the disc and starts above it: it spans x from -6 to 106 and y from -4 to
  // 108. The clip path cuts off the rest, so no gap shows below the shoulders.
  const width = shoulders ? 112 : 92, top = shoulders ? -4 : 12;
  return {
    w: SIZE,
    h: SIZE,
    draw: async () => {
      const face = await emojiData(code, 2 * width);
      return picture(SIZE, SIZE, (pen) => `<clipPath id="disc"><circle cx="50" cy="50" r="50"/></clipPath>
        <g clip-path="url(#disc)"><rect width="100" height="100" fill="${disc}"/><rect width="100" height="100" fill="${pen.down(['#fff', 0.35], ['#fff', 0], ['#5a33d6', 0.18])}"/>
        <image href="${face}" x="${(SIZE - width) / 2}" y="${top}" width="${width}" height="${width}"/></g>`);
    },
  };
}

/**
 * Needs no emoji and returns its picture directly, while the draw of the others returns a promise.
 * Callers have to cope with both.
 */
function nobody() {
  return picture(SIZE, SIZE, (pen) => {
    const body = pen.down(['#b9a2ff', 1], ['#8a63f0', 1]);
    return `<clipPath id="disc"><circle cx="50" cy="50" r="50"/></clipPath><g clip-path="url(#disc)">
      <rect width="100" height="100" fill="#e6dcff"/><rect width="100" height="100" fill="${pen.down(['#fff', 0.35], ['#fff', 0], ['#5a33d6', 0.18])}"/>
      <ellipse cx="50" cy="100" rx="37" ry="34" fill="${body}"/><circle cx="50" cy="42" r="22" fill="#e0d4ff"/><circle cx="50" cy="42" r="19.5" fill="${body}"/></g>`;
  });
}

/**
 * The tone goes in the middle: '1f471' with MAN and '1f3fb' becomes '1f471-1f3fb-200d-2642-fe0f'.
 * Both parts must match for shoulders, as '1f468' alone is a head but a bust with some endings.
 * The ?? '' lets an entry without an ending match.
 */
const person = ([before, after = ''], tone, disc) => portrait(`${before}-${tone}${after}`, disc, { shoulders: BUSTS.some((bust) => bust[0] === before && (bust[1] ?? '') === after) });

/** The portraits that a player can choose, by their names. */
export const PLAYERS = {
  // Stands for whoever has no portrait, or none yet: nobody takes it for another player.
  img_avatar_guest: { w: SIZE, h: SIZE, draw: nobody },
  ...ranked('img_avatar_european_man', [['1f468'], ['1f471', MAN], ['1f9d4', MAN], ['1f468', as('1f9b0')], ['1f466'], ['1f474'], ['1f934'], ['1f468', as('1f373')], ['1f468', as('1f680')]], '1f3fb', 0),
  ...ranked('img_avatar_european_women', [['1f469'], ['1f471', WOMAN], ['1f469', as('1f9b0')], ['1f478']], '1f3fb', 2),
  ...ranked('img_avatar_indian_man', [['1f473', MAN], ['1f468'], ['1f9d4', MAN]], '1f3fc', 1),
  ...ranked('img_avatar_indian_women', [['1f469'], ['1f9d5'], ['1f467']], '1f3fc', 3),
};

/**
 * Must stay a function declaration: PLAYERS calls it further up, which works only because
 * declarations are hoisted.
 */
function ranked(name, people, tone, firstDisc) {
  return Object.fromEntries(people.map((who, i) => [`${name}_${i + 1}`, person(who, tone, DISCS[(firstDisc + i) % DISCS.length])]));
}

/** The portraits of the computer players. */
export const COMPUTERS = Object.fromEntries(upTo(119).map((i) => {
  const people = [...HEADS, ...BUSTS], round = Math.floor(i / people.length);
  // The lists hold 59 people, and 7 shares no factor with 59, so each appears once before anybody
  // returns. On return, tone and disc have moved on: person 0 comes at i = 0, 59 and 118 with
  // tones 0, 1 and 2 and discs 0, 2 and 4. A longer or reordered list gives existing numbers other
  // faces.
  return [`img_avatar_ai_${i}`, person(people[(i * 7) % people.length], TONES[(i + 2 * round) % TONES.length], DISCS[(i * 3 + round) % DISCS.length])];
}));
export const ROBOT = portrait('1f916', '#9be8ff');
