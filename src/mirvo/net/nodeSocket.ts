import { readFileSync } from 'node:fs';
import { WebSocket } from 'ws';
import type { Socket } from '../platform';

/**
 * Takes the place of `platform.openSocket` in programs of Node.js, which has no sockets of this kind itself.
 * For tools; no part of the game.
 */
export function openNodeSocket(address: string, caFile?: string): Socket {
  const options = { perMessageDeflate: false, ca: caFile && readFileSync(caFile) };
  const socket = new WebSocket(address, options);
  // Who has let go of a socket hears no more of it, but an error without a listener would end the program.
  socket.on('error', () => {});
  return socket as unknown as Socket;
}
