import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { clock } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { isOwner } from '../state/PartyModel';
import { tellEnd } from './alerts';
import { openFriendsRoom } from './openFriendsRoom';

// How friends get from their room into their match.

/** Seconds before its end in which a room starts its match by itself. */
const LAST_CALL = 10;

const { PLAYER_FOUR: FULL } = ConstDefine;

const room = () => DataModelManager.getModel('PrivateRoomModel');
const roster = () => DataModelManager.getModel('PlayerInfoModel');
const party = () => DataModelManager.getModel('PartyModel').party;

/** Players who must be ready before the match can start. */
export const readyLimit = (): number => (room().is2V2Type ? FULL : 2);

export function canFriendsStart(): boolean {
  const isEnough = roster().getReadyCount() >= readyLimit();
  return isEnough && (party().hasPlayed || roster().isAllReady());
}

/** Nothing closes until the match begins: a start that comes too late is not answered. */
export function startWithFriends(): void {
  room().isStartGame = true;
  if (isOwner(party())) MirvoFacade.getGameSoManager().requestPrivateRoomGameStart();
}

/** Starts the match of a room that is full, or about to close, whichever window its owner looks at. */
export class LastCall {
  private isFull = false;
  private secondsLeft = 0;

  update(): void {
    const wasFull = this.isFull;
    this.isFull = roster().getReadyCount() === FULL;
    if (this.isFull && !wasFull) startWithFriends();
    const left = room().endTime - clock.now();
    const seconds = Math.floor(left / 1000);
    if (left > 0 && seconds !== this.secondsLeft) this.countDown(seconds);
  }

  private countDown(seconds: number): void {
    this.secondsLeft = seconds;
    if (seconds > LAST_CALL) return;
    if (seconds > 0) {
      if (canFriendsStart() && isOwner(party())) startWithFriends();
    } else if (roster().getReadyCount() < readyLimit()) {
      tellEnd('Game_Friend_Join_Room_Closed', openFriendsRoom);
    }
  }
}
