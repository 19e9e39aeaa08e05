import type { QvPlayer } from '../core/QvPlayer';
import { type BootArgs, developmentArg, isEnableDebugAuth } from '../head/bootArgs';
import { mirvo } from '../head/mirvo';

/** Lets a development build start as the player whom the start-up parameters name. */
export class QvAuthDebugger {
  constructor(
    readonly _boot: BootArgs,
    player: QvPlayer,
  ) {
    if (this.isDebugAuthActive()) this.configPlayerInfo(player);
  }

  hasDebugAuthParams(): boolean {
    const wanted = ['authDebug', 'authOpenid', 'authRefreshToken'];
    return isEnableDebugAuth() && wanted.every((name) => developmentArg(name));
  }

  isDebugAuthActive(): boolean {
    return this.hasDebugAuthParams();
  }

  configPlayerInfo(player: QvPlayer): void {
    player.openid = developmentArg('authOpenid') ?? '';
    player.refresh_token = developmentArg('authRefreshToken') ?? '';
    player.accesstoken = developmentArg('authAccesstoken') ?? player.accesstoken;
    player.accounttype = Number.parseInt(developmentArg('authAccounttype') ?? '', 10) || player.accounttype;
    player.clienttype = Number.parseInt(developmentArg('authClienttype') ?? '', 10) || player.clienttype;
    mirvo.logger.debug(`${player}`);
  }
}

/** The one in force, once the core is initialised. */
export const authDebug = {
  current: undefined as QvAuthDebugger | undefined,
  isActive: (): boolean => authDebug.current?.isDebugAuthActive() ?? false,
};
