import { reportError } from '@/engine';
import type { MIRVORoomService } from './MIRVORoomService';

type Rooms = typeof MIRVORoomService;

let rooms: Rooms | undefined;
let waiting: ((rooms: Rooms) => void)[] = [];

const load = () => import('./services');

/**
 * The player's way into rooms and out again. The code of online matches comes after the lobby: whatever is wanted
 * earlier happens when it is there, in the order asked.
 */
export function withRooms(work: (rooms: Rooms) => void): void {
  if (rooms) {
    work(rooms);
    return;
  }
  waiting.push(work);
  // It says itself that it is there, by `bringRooms`.
  load().catch(reportError);
}

/** Has the code of online matches come; with an error nobody can play one now. */
export function loadRooms(done: (error?: Error) => void): void {
  if (rooms) done();
  else load().then(() => done(), done);
}

/** Said by the code of online matches itself. */
export function bringRooms(service: Rooms): void {
  rooms = service;
  const due = waiting;
  waiting = [];
  for (const work of due) work(service);
}
