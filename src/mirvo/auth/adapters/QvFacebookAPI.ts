import { promisedWithin } from '@/base/within';
import type { QvPlayer } from '../../core/QvPlayer';
import { mirvo } from '../../head/mirvo';
import { platform } from '../../platform';
import type { QvAuthManager } from '../QvAuthManager';
import { installHost, loginOfHost } from './installHost';

/** Ms that the host may take to sign. */
const PATIENCE = 10_000;

/** The login of the Instant Games host: it signs who plays. */
export class QvFacebookAPI {
  authManager: QvAuthManager | undefined;

  constructor(readonly playerInfo: QvPlayer) {}

  setupPlatform(authManager: QvAuthManager): void {
    this.authManager = authManager;
    installHost(authManager, { __doPlatformLoginGame: loginOfHost(authManager, signPlayer) });
  }
}

async function signPlayer(): Promise<Partial<QvPlayer>> {
  const player = platform.instantPlayer();
  if (!player) throw new Error('there is no Instant Games host');
  const openid = player.getID() ?? '';
  mirvo.logger.info(`instant game player ${openid}`);
  const signed = await promisedWithin(PATIENCE, player.getSignedPlayerInfoAsync('facebook'));
  return { openid, accesstoken: signed.getSignature() };
}
