import { Goods } from '@/protocol/goods';
import { MailReason } from '@/protocol/platform/postSvr';
import type { Servers } from '../Servers';

/** What the game promises to who logs in with Facebook, as its windows write it. */
interface Promised {
  NewLoginFbAward?: { isOpen: number; coins: string | number };
}

/** Sends the promised coins, once to each player. */
export function payForFacebook({ accounts, mails, tables }: Servers, uin: number): void {
  const [{ NewLoginFbAward: award }] = tables.read<[Promised]>('TarvoCommonCfg');
  const num = Number(String(award?.coins).replace(/\D/g, '')); // "10,000"
  if (award?.isOpen !== 1 || !(num > 0)) return;
  accounts.change([uin], ({ once }) => {
    if (once.facebook) return;
    once.facebook = true;
    const coins = [{ id: Goods.coins, num }];
    const text = 'Thank you for logging in with Facebook.';
    mails.sendNews(uin, 'Welcome!', text, coins, MailReason.facebook);
  });
}
