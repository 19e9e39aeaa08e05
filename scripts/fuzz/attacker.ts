// Attacks the servers in every way that it knows, each from a home and an account of its own.
import { attacks } from './attacks';
import type { KnownPlayer } from './hallFrame';

process.once('message', ({ port, players }: { port: number; players: KnownPlayer[] }) => {
  for (const [index, attack] of Object.values(attacks).entries()) {
    const player = players[index];
    if (player) attack({ port, player, home: `127.2.0.${index + 1}` });
  }
});
process.on('disconnect', () => process.exit(0));
