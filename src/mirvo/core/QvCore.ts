import { QvRetException } from '../const/result';
import { https, QvHttpsMap } from '../net/QvHttpsMap';
import { platform } from '../platform';
import type { Done, HallOperations, NoticeCallback, RoomOperations } from './operations';
import { QvPlayer } from './QvPlayer';

const GAME = 452;

interface CgiOption {
  /** The values in the address are encoded already. */
  isEncoded?: boolean;
}

/** The game's one door to the servers. What it is asked for, the managers of its two links do. */
export class QvCore {
  readonly version = '1.0.0';
  readonly playerInfo = new QvPlayer(GAME);
  hallManager: HallOperations | undefined;
  gameRoomManager: RoomOperations | undefined;

  getSelfInfoData(): QvPlayer {
    return this.playerInfo;
  }

  /** Sends to a service of the hall; `head` names the message and the service. */
  sendMessageToHall(...message: Parameters<HallOperations['sendHallMessage']>): number {
    return this.hallManager?.sendHallMessage(...message) ?? -1;
  }

  registerHallMsgCallback(messageId: number, take: NoticeCallback): void {
    this.hallManager?.registerMsgCallback(messageId, take);
  }

  /** Call web services. The answer is JSON. */
  sendCGICommonGetRequest(_url: string, done: Done, _referer?: string, _option?: CgiOption): void {
    done(QvRetException.ReqCgiXhrError);
  }
  sendCGICommonPostRequest(
    _url: string,
    _body: string,
    done: Done,
    _referer?: string,
    _option?: CgiOption,
  ): void {
    done(QvRetException.ReqCgiXhrError);
  }

  /** Whether the servers can be reached. */
  isNetworkStateValid(): boolean {
    return false;
  }

  /** The application goes to the background, and comes back. */
  enterInterrupt(): void {}
  leaveInterrupt(): void {}

  /** Has the game server send the match as it stands. */
  closeAndReConnectToGameSvr(_done?: Done): void {}

  /** Ends the session at the servers. */
  logoutGame(done?: () => void): void {
    done?.();
  }

  /** An address that a page from https may load. */
  getHttpsCompatURL(url: string): string {
    if (platform.location()?.protocol !== 'https:') return url;
    return QvHttpsMap.toWss(QvHttpsMap.toHttps(https.map.mapURL(url)));
  }
}

const hallOperations = [
  'queryPlayerLockState',
  'unlock',
  'notifySNSReport',
  'fetchUserMails',
  'reqOperateGroupMsg',
] as const;
const roomOperations = [
  'enterGameRoomBySceneID',
  'enterGameRoomBySvrInfo',
  'leaveGameRoom',
  'sitDown',
  'standUp',
  'ready',
  'reqTalkOnTable',
  'queryGameSvrInfo',
] as const;

export interface QvCore
  extends Pick<HallOperations, (typeof hallOperations)[number]>,
    Pick<RoomOperations, (typeof roomOperations)[number]> {}

forward('hallManager', hallOperations);
forward('gameRoomManager', roomOperations);

/** Makes operations that a manager does. Without one, whoever asks hears at once that nothing is connected. */
function forward(owner: 'hallManager' | 'gameRoomManager', names: readonly string[]): void {
  for (const name of names) {
    const operation = function (this: QvCore, ...args: unknown[]): unknown {
      const manager = this[owner];
      if (manager) return Reflect.get(manager, name).apply(manager, args);
      const done = args.findLast((argument) => typeof argument === 'function') as Done | undefined;
      done?.(QvRetException.NetIsNotConnectWhenSend);
      return -1;
    };
    Object.defineProperty(QvCore.prototype, name, { value: operation, writable: true, configurable: true });
  }
}
