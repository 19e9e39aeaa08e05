import { Pursuit } from '@/base/Pursuit';
import { mirvo } from '../head/mirvo';
import { settings } from '../settings';
import { PlayerLogins } from './PlayerLogins';
import { getZuliPlatLoginState, zuliAccount } from './zuliAccount';

/** Who plays. Every manager, adapter and logger holds this one record, so that all see a change at once. */
export class QvPlayer extends PlayerLogins {
  /** From the first step of a player's way in to his logout: all that he has under way ends with it. */
  readonly account = new Pursuit();
  /** An attempt to log in, and then the session that it has opened. */
  readonly login = new Pursuit(this.account);
  /** His way into a room, from the wish for it, and his stay there. */
  readonly room = new Pursuit(this.login);

  // Cookies

  setCookieItem(name: string, value: string | number): void {
    mirvo.context?.cookie?.setItem(name, String(value), undefined, '/', settings.cookieDomain, true);
  }

  setCommonInfoToCookie(): void {
    const { clienttype, accounttype, gameid, appid, openid, accesstoken, paytoken, pf, pfkey, channelid } =
      this;
    const kind = { clienttype, accounttype, gameid, appid, openid };
    this.setCookies({ ...kind, accesstoken, openkey: accesstoken, paytoken, pf, pfkey, channelid });
    mirvo.logger.debug('sync common info to cookie finish');
  }

  setCryptoInfoToCookie(): void {
    const { uin, skey, webskey } = this;
    this.setCookies({ uin, skey, webskey, brimo_uin: uin, brimo_skey: skey, brimo_webskey: webskey });
    mirvo.logger.debug('sync crypto info to cookie finish');
  }

  resetCookies(): void {
    this.setCommonInfoToCookie();
    this.setCryptoInfoToCookie();
  }

  /** Requests carry the identity also after somebody has cleared the cookies. */
  promiseCookieVaild(): void {
    if (this.isLoginStateExists()) this.resetCookies();
  }

  private setCookies(items: Record<string, string | number>): void {
    for (const [name, value] of Object.entries(items)) this.setCookieItem(name, value);
  }

  // Whether another player has come

  isUserChangeAccountType(): boolean {
    if (!this.isLoginStateExists()) return false;
    const wanted = QvPlayer.loginTypeToAccountType(this.gameid, this.loginType, this.clienttype);
    if (wanted === this.accounttype) return false;
    mirvo.logger.info('detect player change account from %d to %d', this.accounttype, wanted);
    return true;
  }

  /** In a page of the Zuli messenger: whether its user has logged in there with another account. */
  isUserChangeZuliAccount(): boolean {
    const [previous, current] = [zuliAccount.previous.get(), getZuliPlatLoginState()];
    mirvo.logger.info(`zuli login state: previous ${previous}, current ${current}`);
    if (previous && current && previous !== current) {
      mirvo.logger.info('the zuli account has changed');
      zuliAccount.previous.remove();
      zuliAccount.changedTo.set(current);
      return true;
    }
    if (current) zuliAccount.previous.set(current);
    return false;
  }
}
