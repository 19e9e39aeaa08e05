import { ACCOUNT_TYPE, type AuthMode } from '../const/account';
import { CLIENT_TYPE } from '../const/clientType';
import type { PlayerIdentity } from '../player';

const GAME_ID = 452;

/** Who plays, as the servers know him. Every request copies from this record. */
export class QvPlayer implements PlayerIdentity {
  uin = 0;
  openid = '';
  readonly gameid = GAME_ID;
  accounttype: number = ACCOUNT_TYPE.fakeuin;
  clienttype: number = CLIENT_TYPE.BRIMO_CLIENT_H5_START;
  authMode: keyof typeof AuthMode = 'debug';
  loginTime = 0;

  toBrimoIdentString(): string {
    return `G${this.gameid}.${this.uin}.${this.accounttype}.${this.clienttype}`;
  }
}
