import { QvRetException } from '../const/result';
import { https, QvHttpsMap } from '../net/QvHttpsMap';
import { platform } from '../platform';
import { QvPlayer } from './QvPlayer';

const NO_LINK = QvRetException.NetIsNotConnectWhenSend;

/** Whether the player is held by a room that he has not left. */
export interface PlayerLock {
  /** 1 or 0. */
  IsLocked: number;
}

/**
 * The connection framework. It has no links to the servers: whoever asks them for something hears at once that
 * nothing is connected, and there is nothing to pause, to resume or to close.
 */
export class QvCore {
  readonly playerInfo = new QvPlayer();

  getSelfInfoData(): QvPlayer {
    return this.playerInfo;
  }

  /** Whether the servers can be reached. */
  isNetworkStateValid(): boolean {
    return false;
  }

  /** The application goes to the background, and comes back. */
  enterInterrupt(): void {}
  leaveInterrupt(): void {}

  /** Has the game server send the match as it stands. */
  closeAndReConnectToGameSvr(): void {}

  /** Asks how the player's table stands. */
  queryGameSvrInfo(done: (result: number) => void): void {
    done(NO_LINK);
  }

  /** Asks whether the player still has a seat in some room. */
  queryPlayerLockState(done: (result: number, lock?: PlayerLock) => void): void {
    done(NO_LINK);
  }

  /** Enters a room of a stake. */
  enterGameRoomBySceneID(_sceneId: number, done: (result: number) => void): void {
    done(NO_LINK);
  }

  /** Ends the session at the servers. */
  logoutGame(done?: () => void): void {
    done?.();
  }

  /** Tells the servers' statistics what the player did: a kind of report, a subtype, and up to ten values. */
  notifySNSReport(_type: number, _subtype: number, ..._values: (string | number)[]): number {
    return -1;
  }

  /** An address that a page from https may load. */
  getHttpsCompatURL(url: string): string {
    if (platform.location()?.protocol !== 'https:') return url;
    return QvHttpsMap.toWss(QvHttpsMap.toHttps(https.map.mapURL(url)));
  }
}
