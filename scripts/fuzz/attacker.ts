// Attacks the servers in some of all ways, each from a home and an account of its own.
import { attacks } from './attacks';
import type { KnownPlayer } from './hallFrame';

interface Order {
  port: number;
  players: KnownPlayer[];
  /** Its share: of so many programs it is this one. */
  programs: number;
  program: number;
}

process.once('message', ({ port, players, programs, program }: Order) => {
  for (const [index, attack] of Object.values(attacks).entries()) {
    const player = players[index];
    if (player && index % programs === program) attack({ port, player, home: `127.2.0.${index + 1}` });
  }
});
process.on('disconnect', () => process.exit(0));
