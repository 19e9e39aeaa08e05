import { chance } from '../walk/chance';
import type { Deeds } from '../walk/Deed';
import { host } from '../walk/device';
import { laterDeeds } from '../walk/laterDeeds';
import { misfortunes } from '../walk/misfortunes';
import { othersDeeds } from '../walk/othersDeeds';
import { ownDeeds, shareLink } from '../walk/ownDeeds';

/** An invitation of one of them. */
export interface Link {
  from: string;
  address: string;
}

/** What he does not do here: it would part all of them, or is done by the others themselves. */
const left: readonly string[] = [
  'the servers start anew',
  'plays on his own',
  'a friend opens a room',
  'a friend opens a team',
];
const possible = Object.fromEntries(
  Object.entries({ ...ownDeeds, ...othersDeeds, ...misfortunes, ...laterDeeds }).filter(
    ([name]) => !left.includes(name),
  ),
);

/** What each of them does among the others, whom he meets by their links. */
export const deedsAmong = (links: Link[]): Deeds => {
  const linksTo = (name: string) => links.filter(({ from }) => from !== name);
  return {
    ...possible,
    'shares his room': {
      ...ownDeeds['shares his room'],
      weight: 12,
      async does(walk) {
        const address = await shareLink(walk);
        if (address) links.push({ from: walk.name, address });
      },
    },
    'follows a friend': {
      weight: 14,
      isPossible: ({ name }) => linksTo(name).length > 0,
      async does(walk) {
        const found = linksTo(walk.name);
        const { from, address } = (chance.is(0.8) ? found.at(-1) : chance.pick(found)) as Link;
        walk.say(`  to ${from}`);
        host.pause();
        await walk.rest(chance.pick([0.5, 2, 8]));
        host.openLink(address);
        host.resume();
      },
    },
  };
};
