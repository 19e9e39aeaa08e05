import { flags } from '@/base/flags';
import { mirvo } from '../head/mirvo';
import { getLocalStorage } from '../storage/localStorage';
import { isSealed, seal, unseal } from '../storage/sealedText';
import { QvSafeParseJson } from '../util/json';
import { PlayerAccount, tokens } from './PlayerAccount';

/** How one player is kept in the login record. The four tokens are sealed. */
interface StoredPlayer {
  uin?: number;
  openid?: string;
  accesstoken?: string;
  refresh_token?: string;
  paytoken?: string;
  pf?: string;
  pfkey?: string;
  authStateCode?: string;
  accounttype?: number;
  nickname?: string;
  headurl?: string;
  appid?: number | string;
  isMale?: number;
}

/** Players by their key. Those without a key of their own share the member "undefined". */
export type LoginRecord = { prevPlayer?: string } & Record<string, StoredPlayer | string | undefined>;

/** An account with the login record of this device: who played here before. */
export class PlayerLogins extends PlayerAccount {
  getLocalStorageName(): string {
    return `mirvo-qvplayer-info-${this.authMode}.${this.gameid}`;
  }

  /** Players of the two messengers have a key of their own. */
  getPlayerKeyName(): string | undefined {
    if (this.isAccZuli()) return `zuli-${this.openid}-${this.uin}`;
    return this.isAccPelm() ? `pelm-${this.openid}-${this.uin}` : undefined;
  }

  isLoginStateExists(): boolean {
    return Boolean(getLocalStorage().getItem(this.getLocalStorageName()));
  }

  hasLocalLoginState(): string | undefined {
    const key = this.getLocalStorageName();
    const text = getLocalStorage().getItem(key) || undefined;
    mirvo.logger.info(`${text ? 'found' : 'not found'} prev player local info for: ${key}`);
    return text;
  }

  loadLocalStorage(): LoginRecord | undefined {
    const text = this.hasLocalLoginState();
    return text ? QvSafeParseJson<LoginRecord>(text) : undefined;
  }

  /** Takes the player written last. */
  recoverFromObject(record: LoginRecord): void {
    const entry = record[String(record.prevPlayer)];
    if (typeof entry !== 'object' || entry === null) return;
    const { uin, openid, pf, authStateCode, accounttype, nickname, appid, isMale, headurl } = entry;
    const secrets = Object.fromEntries(tokens.map((name) => [name, unseal(entry[name] ?? '') ?? '']));
    Object.assign(this, { uin, openid, pf, authStateCode, ...secrets });
    if (accounttype) this.accounttype = accounttype;
    if (nickname) this.nickname = nickname;
    if (appid) this.appid = appid;
    if (isMale !== undefined) this.male = isMale;
    if (headurl) this.recoverPortrait(headurl);
    mirvo.logger.info(`recover from player: ${record.prevPlayer}`);
  }

  /** Only the messengers' addresses end in a size that may be replaced. */
  private recoverPortrait(url: string): void {
    if (this.isAccZuli() || this.isAccPelm()) this.setImageFromLaunchParam(url, this.isAccPelm());
    else this.imageURL_40 = this.imageURL_100 = url;
  }

  recoverFromLocalStorage(): void {
    const record = this.loadLocalStorage();
    if (!record) return;
    this.recoverFromObject(record);
    // Earlier versions stored the tokens as they were.
    if (Object.values(record).some(hasOpenToken)) this.syncLocalStorage();
  }

  createNewRecord(): LoginRecord {
    const record: LoginRecord = {};
    this.updatePlayerRecord(record);
    mirvo.logger.info(`crate a new mirvo player record for ${this.getPlayerKeyName()}`);
    return record;
  }

  updatePlayerRecord(record: LoginRecord): void {
    const key = this.getPlayerKeyName();
    const { uin, openid, pf, authStateCode, accounttype, nickname, appid } = this;
    const entry: StoredPlayer = {
      uin,
      openid,
      accesstoken: seal(this.accesstoken),
      refresh_token: seal(this.refresh_token),
      paytoken: seal(this.paytoken),
      pf,
      pfkey: seal(this.pfkey),
      authStateCode,
      accounttype,
      nickname,
      headurl: this.imageURL_40,
      appid,
      isMale: this.male,
    };
    Object.assign(record, { prevPlayer: key, [String(key)]: entry });
    mirvo.logger.info(`update Player Record for name: ${key}`);
  }

  syncLocalStorage(): void {
    const stored = this.loadLocalStorage();
    if (stored) this.updatePlayerRecord(stored);
    const record = stored ?? this.createNewRecord();
    for (const entry of Object.values(record)) if (hasOpenToken(entry)) sealTokens(entry);
    getLocalStorage().setItem(this.getLocalStorageName(), JSON.stringify(record));
    mirvo.logger.info('sync player info to loadLocalStorage');
  }

  clearLocalStorage(): void {
    getLocalStorage().removeItem(this.getLocalStorageName());
    mirvo.logger.info('clear player info from loadLocalStorage');
  }

  /** The login record, for a build that starts with it. Never to be logged. */
  getNativeAuthString(): string {
    return flags._QV_DEBUG_ ? JSON.stringify(this.loadLocalStorage() ?? {}) : '';
  }
}

function hasOpenToken(entry: StoredPlayer | string | undefined): entry is StoredPlayer {
  return typeof entry === 'object' && tokens.some((name) => !isSealed(entry[name] ?? ''));
}

function sealTokens(entry: StoredPlayer): void {
  for (const name of tokens) {
    const token = entry[name] ?? '';
    if (!isSealed(token)) entry[name] = seal(token);
  }
}
