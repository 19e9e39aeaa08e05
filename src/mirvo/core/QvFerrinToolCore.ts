import { setBootArgs } from '../head/bootArgs';
import { urlParamObject } from '../head/urlParams';
import { QvFerrinConnection } from '../net/QvFerrinConnection';
import { QvMsgCacheBuffer } from '../net/QvMsgCacheBuffer';
import { netStateManager } from '../net/QvNetStateChecker';
import type { Done } from './operations';
import { QvPlayer } from './QvPlayer';

/**
 * Speaks with a gateway in clear, without a login: to try one out.
 * For tools; no part of the game.
 */
export class QvFerrinToolCore {
  readonly version = '1.0.0';
  playerInfo = new QvPlayer();
  msgCacheBuffer = new QvMsgCacheBuffer();

  initToolCore(): void {
    setBootArgs(urlParamObject);
    this.playerInfo = new QvPlayer();
    netStateManager.start();
    this.msgCacheBuffer = new QvMsgCacheBuffer();
  }

  createPlainLink(): QvFerrinConnection {
    const link = new QvFerrinConnection(this.playerInfo);
    link.setPlainMode();
    return link;
  }

  /** Gives the link at once; `done` hears whether it opened. */
  connectPlainLink(url: string, done?: Done): QvFerrinConnection {
    const link = this.createPlainLink();
    const mostTries = 5;
    link.connectWithRetry(done, mostTries, () => url);
    return link;
  }
}
