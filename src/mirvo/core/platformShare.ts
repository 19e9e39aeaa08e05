import { EVENT_ID, offEvent, onEvent } from '../event';
import { mirvo } from '../head/mirvo';
import { urlParamObject } from '../head/urlParams';
import { platform } from '../platform';
import { settings } from '../settings';
import type { HostAdapters } from './hostAdapters';

type Shared = (result: number, shareType: unknown, host: 'Pelm' | 'Zuli') => void;

/** The address under which friends find the game. */
export function getPlatFormShareURL({ zuliAPI, pelmAPI }: HostAdapters, webAppId: string): string {
  const { origin = '', pathname = '' } = platform.location() ?? {};
  if (zuliAPI) return origin + pathname + ('_wv' in urlParamObject ? `?_wv=${urlParamObject._wv}` : '');
  if (!pelmAPI) return origin + pathname;
  const { gamePage, webGameSdkTest } = settings.messengers;
  return `${gamePage}?appid=${webAppId}${webGameSdkTest in urlParamObject ? `&${webGameSdkTest}=1` : ''}`;
}

const isWebGame = () => Boolean(mirvo.context?.isInPelmAPP() && mirvo.context.isUseWebGameSdk());

/** Sets what the messenger's own share menu sends. */
export function setupPlatformCommmonShareInfo(
  { zuliAPI, pelmAPI }: HostAdapters,
  link: string,
  imageUrl: string,
  title: string,
  desc: string,
  params?: object,
  shared?: Shared,
): void {
  const told = (host: 'Pelm' | 'Zuli') => (result: number, type?: unknown) => {
    mirvo.logger.info(`share info: ${result} ${type}`);
    shared?.(result, type, host);
  };
  if (isWebGame()) {
    const info = { link, img_url: imageUrl, title, timelineTitle: title, desc, ...(params && { params }) };
    // Every login forgets it.
    onEvent(EVENT_ID.EVENT_ID_INNER_LOGIN_GAME_FINISH, () => pelmAPI?.setShareInfo(info, told('Pelm')));
  } else if (mirvo.context?.isInZuliAPP() && zuliAPI) {
    const { socialName, zuliName } = settings.messengers;
    const sourceName = mirvo.context.isInSocialHost() ? socialName : zuliName;
    const info = { share_url: link, title, desc, image_url: imageUrl, sourceName, back: true };
    zuliAPI.waitForZuliBridge((result) => {
      if (result === 0) zuliAPI.setShareInfo(info, told('Zuli'));
    });
  }
}

/** Calls back once the messenger can be used. */
export function setupPlatformCb({ zuliAPI }: HostAdapters, done: () => void): void {
  if (isWebGame()) {
    const listener = onEvent(EVENT_ID.EVENT_ID_INNER_LOGIN_GAME_FINISH, () => {
      offEvent(EVENT_ID.EVENT_ID_INNER_LOGIN_GAME_FINISH, listener);
      done();
    });
  } else if (mirvo.context?.isInZuliAPP()) {
    zuliAPI?.waitForZuliBridge((result) => {
      if (result === 0) done();
    });
  }
}
