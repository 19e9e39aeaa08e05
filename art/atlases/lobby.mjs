// The things of the lobby and its windows: pictures of goods, tools and feelings, and the compositions on the tiles.
import { SEATS } from '../look/colours.mjs';
import { SCENES } from '../pieces/scenes.mjs';
import { swatch } from '../pieces/swatch.mjs';
import { wheel } from '../pieces/wheel.mjs';
import { emojiSet } from '../tools/sources.mjs';

/** On the bars, and on tiles that everybody sees. Without the servers there are other ways to play: `offline`, else `tiles`. */
const FIRST = /^(tile_(classic|small|friends)|shop|backpack|mail|ranking|tasks|friends|coin|gem|gift|thumb)$/;

const THING_SIZE = 96;

const THINGS = {
  shop: '1f6cd',
  backpack: '1f392',
  mail: '1f48c',
  ranking: '1f3c6',
  tasks: '1f4cb',
  friends: '1f91d',
  envelope: '1f9e7',
  gift: '1f381',
  coin: '1fa99',
  coins: '1f4b0',
  gem: '1f48e',
  crown: '1f451',
  trophy: '1f3c6',
  box: '1f4e6',
  key: '1f511',
  ticket: '1f3ab',
  card: '1f0cf',
  world: '1f30d',
  chat: '1f4ac',
  language: '1f310',
  robot: '1f916',
  phone: '1f4f1',
  dice: '1f3b2',
  glove: '1f94a', // tokens captured
  clover: '1f340', // lucky number
  double: '23e9', // double distance
  target: '1f3af', // chosen number
  shield: '1f6e1',
  bolt: '26a1',
  bomb: '1f4a3',
  hand: '1f449',
  wave: '1f44b',
  thumb: '1f44d',
  party: '1f973',
  popper: '1f389',
  cry: '1f62d',
  think: '1f914',
  sleep: '1f634',
  hourglass: '231b',
  clock: '23f0',
  calendar: '1f4c5',
  bulb: '1f4a1',
  save: '1f4be',
  book: '1f4d6',
  scroll: '1f4dc',
  lock: '1f512',
  search: '1f50d',
  bell: '1f514',
  megaphone: '1f4e2',
  video: '1f3ac',
  camera: '1f4f7',
  offline: '1f50c',
  door: '1f6aa',
  star: '1f31f',
  heart: '2764',
  fire: '1f525',
  slots: '1f3b0',
  fish: '1f41f',
};

export const lobby = {
  scale: 1.5,
  quality: 72, // soft shapes without a fine line; everybody waits for them
  pictures: {
    ...SCENES,
    wheel: { w: THING_SIZE, h: THING_SIZE, draw: wheel },
    ...emojiSet(THINGS, THING_SIZE),
    ...Object.fromEntries(SEATS.map((colour) => [`swatch_${colour}`, { w: 64, h: 64, draw: () => swatch(colour) }])),
  },
  sheets: { first: FIRST, offline: /^tile_(computer|online)$/, tiles: /^tile_/ },
};
