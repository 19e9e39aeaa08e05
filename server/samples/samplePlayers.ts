import { randomInt } from '@/base/random';
import type { Servers } from '../Servers';
import { type Sample, SamplePlayer } from './SamplePlayer';
import samples from './samples.json';

/** Ms between two lines of the sample players in the world's channel. */
const LEAST_PAUSE = 60_000;
const MOST_PAUSE = 240_000;

/** Makes the lobby lively: a few players who are always there, make friends and talk. */
export function inviteSamples(servers: Servers): void {
  const players = (samples as Sample[]).map((sample) => new SamplePlayer(servers, sample));
  for (const player of players) player.come();
  const talkLater = () => {
    servers.clock.setTimeout(
      () => {
        // Nobody talks to an empty room.
        const isHeard = servers.hall.online.length > players.length;
        if (isHeard) players[randomInt(0, players.length - 1)]?.talk();
        talkLater();
      },
      randomInt(LEAST_PAUSE, MOST_PAUSE),
    );
  };
  talkLater();
}
