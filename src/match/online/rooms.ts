import { UIManager } from '@/core/ui/UIManager';
import { reportError } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { MIRVORoomService } from './MIRVORoomService';

type Rooms = typeof MIRVORoomService;

let rooms: Rooms | undefined;
let waiting: ((rooms: Rooms) => void)[] = [];

const load = () => import('./services');

/**
 * The player's way into rooms and out again. The code of online matches comes after the lobby: whatever is wanted
 * earlier happens when it is there, in the order asked, unless he has gone elsewhere by then.
 */
export function withRooms(work: (rooms: Rooms) => void): void {
  if (rooms) {
    work(rooms);
    return;
  }
  waiting.push(MirvoFacade.getCore().playerInfo.room.whileOn(work));
  UIManager.getInstance().showLoading({ showDelay: 1, closeTime: 60 });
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
  if (due.length > 0) UIManager.getInstance().hideLoading();
  for (const work of due) work(service);
}
