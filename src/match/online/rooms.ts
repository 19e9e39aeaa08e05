import { after } from '@/core/util/after';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { MIRVORoomService } from './MIRVORoomService';

type Rooms = typeof MIRVORoomService;

/** Seconds until the code is asked for again, when it could not be loaded. */
const PAUSE = 2;

let rooms: Rooms | undefined;
let waiting: ((rooms: Rooms) => void)[] = [];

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
  if (waiting.length === 1) load();
}

function load(): void {
  import('./services').catch((error) => {
    MirvoFacade.getLogger().error(`online matches cannot be loaded: ${error}`);
    after(PAUSE, load);
  });
}

/** Said by the code of online matches itself. */
export function bringRooms(service: Rooms): void {
  rooms = service;
  const due = waiting;
  waiting = [];
  for (const work of due) work(service);
}
