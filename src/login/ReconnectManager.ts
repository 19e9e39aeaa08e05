import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { host } from '@/core/util/host';
import { isInApp } from '@/hosts/android/bridge';
import { AndroidReconnect } from './AndroidReconnect';
import { FbReconnect } from './FbReconnect';
import type { IReconnect } from './IReconnect';

/** Logs a player in again who plays without the servers, and changes his account. A plain page has no login. */
export class ReconnectManager {
  private way: IReconnect | undefined;

  static getInstance(): ReconnectManager {
    return LogicUnitManager.getBehavior('ReconnectManager');
  }

  getReconnectObj(): IReconnect | undefined {
    if (!this.way && host.isInstantGame()) this.way = new FbReconnect();
    if (!this.way && isInApp()) this.way = new AndroidReconnect();
    return this.way;
  }

  get isReconnecting(): boolean {
    return this.way?.isReconnecting ?? false;
  }

  /** The player has gone on without a login that is still under way. */
  get isSlow(): boolean {
    return this.way?.isSlow ?? false;
  }

  reconnect(): void {
    const way = this.getReconnectObj();
    if (!this.isReconnecting) way?.start();
  }

  bindFBAccount(): void {
    const way = this.getReconnectObj();
    if (way instanceof AndroidReconnect) way.bindFBAccount();
  }

  onLoginFacebook(): void {
    const way = this.getReconnectObj();
    if (way instanceof AndroidReconnect) way.onLoginFacebook();
  }
}

declare module '@/core/behavior/LogicUnitManager' {
  interface Behaviors {
    ReconnectManager: ReconnectManager;
  }
}
LogicUnitManager.register('ReconnectManager', ReconnectManager);
