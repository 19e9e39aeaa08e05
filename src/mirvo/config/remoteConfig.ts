import { mirvo } from '../head/mirvo';
import { type CgiConfig, urlConfig } from '../head/urlConfig';
import { type HttpReply, platform } from '../platform';
import { settings } from '../settings';

/** Ms after which nobody waits for the published addresses any more. */
const PATIENCE = 10000;

/** Asks for the published addresses: `urlConfig` holds them as soon as they have come. */
export function requestRemoteUrlConfig(): void {
  Object.assign(urlConfig, { cgiconfigdata: undefined, curIsUseInnerConfig: false, isComing: true });
  const url = `${settings.jsonConfigUrl}?_t=${platform.now()}`;
  platform.request({ url, timeout: PATIENCE }, loadRemoteUrlConfig);
}

function loadRemoteUrlConfig({ status, text, failure }: HttpReply): void {
  urlConfig.isComing = false;
  urlConfig.cgiconfigdata = undefined;
  if (status < 200 || status > 299) {
    mirvo.logger.error(`the published addresses did not come: ${failure ?? status}`);
    return;
  }
  try {
    const config: CgiConfig = JSON.parse(text);
    if (!config.hk_url) throw new Error('hk_url is missing');
    mirvo.logger.info(`published addresses: ${text}`);
    urlConfig.curIsUseInnerConfig = config.cur_use === 'sg_test_url';
    urlConfig.cgiconfigdata = config;
  } catch (error) {
    mirvo.logger.error(`the published addresses cannot be read: ${error}`);
    return;
  }
  urlConfig.arrived();
}
