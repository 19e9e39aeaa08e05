// Attacks the servers in some of all ways, each from a home and an account of its own.
import { attacks } from './attacks';
import type { KnownPlayer } from './hallFrame';

interface Order {
  port: number;
  players: KnownPlayer[];
  /** Of each attacker so many, one after the other. */
  guests: KnownPlayer[];
  guestsOfEach: number;
  /** Its share: of so many programs it is this one. */
  programs: number;
  program: number;
}

process.once('message', ({ port, players, guests, guestsOfEach, programs, program }: Order) => {
  for (const [index, attack] of Object.values(attacks).entries()) {
    const player = players[index];
    if (!player || index % programs !== program) continue;
    const own = guests.slice(index * guestsOfEach, (index + 1) * guestsOfEach);
    attack({ port, player, guests: own, home: `127.2.0.${index + 1}` });
  }
});
process.on('disconnect', () => process.exit(0));
