import { mirvo } from '../head/mirvo';
import { getLocalStorage } from '../storage/localStorage';

function kept(key: string) {
  return {
    get: (): string | undefined => getLocalStorage().getItem(key) || undefined,
    set: (state: string): void => {
      getLocalStorage().setItem(key, state);
      mirvo.logger.info(`sync ${key}`);
    },
    remove: (): void => getLocalStorage().removeItem(key),
  };
}

/** What is known of the logins in the Zuli messenger. */
export const zuliAccount = {
  /** The account seen last. */
  previous: kept('ZuliPlatLoginState'),
  /** The account that the player has changed to. */
  changedTo: kept('ZuliLoginAccount'),
};

/** The account that the messenger has logged in; it tells its pages in a cookie. */
export function getZuliPlatLoginState(): string | undefined {
  const cookies = mirvo.context?.cookie?.getRawCookieString() ?? '';
  return [...cookies.matchAll(/uin=(\w+)/g)]
    .map(([, state]) => state)
    .find((state) => state?.startsWith('o'));
}
