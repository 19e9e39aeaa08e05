/** What the lower layers read of the player's identity record. */
export interface PlayerIdentity {
  /** 0 until the login. */
  readonly uin: number;
  /** Empty until the login. */
  readonly openid: string;
  readonly gameid: number;
  readonly accounttype: number;
  readonly clienttype: number;
  /** A name of `AuthMode`. */
  readonly authMode: string;
  /** The second of the last login since 1970, 0 before. */
  readonly loginTime: number;
  /** Game, user, account type and client type in one text. */
  toBrimoIdentString(): string;
}
