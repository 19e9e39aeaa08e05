import { maskSecrets } from '@/records/secrets';
import { platform } from '../platform';
import type { PlayerIdentity } from '../player';
import { settings } from '../settings';
import { QvWaitObjectExist } from '../util/QvTimer';
import type { GRELM_REPORT, GrelmOptions } from './GRELM_REPORT';

/** The events that are counted. */
export const ATTR_ID = {
  LOGIN_WITH_ZULI: 2504362,
  LOGIN_WITH_ZULI_FAIL: 2504363,
  LOGIN_WITH_PELM: 2504364,
  LOGIN_WITH_PELM_FAIL: 2504365,
  CONNECT_HALL_FERRIN_FAIL: 2504366,
  HALL_FERRIN_OFFLINE: 2504367,
  HALL_FERRIN_RECONNECT_SUCC: 2504368,
  HALL_FERRIN_RECONNECT_FAIL: 2504369,
  GAMESVR_FERRIN_OFFLINE: 2504370,
  GAMESVR_FERRIN_RECONNECT_FAIL: 2504371,
  GAMESVR_FERRIN_RECONNECT_SUCC: 2504372,
  VANTRY_PAY: 2504373,
  VANTRY_PAY_SUCC: 2504374,
  VANTRY_PAY_FAIL: 2504375,
  WAIT_CGI_RSP_TIMEOUT: 2902862,
} as const;

/** Counts events and reports failures. Nobody waits for an answer. */
export class QvPlatAPI {
  constructor(private readonly playerInfo: PlayerIdentity) {}

  /** Counts one event or several. */
  attrUpLoad(ids: number | readonly number[]): void {
    if (!settings.attributeUrl) return;
    const monitor = JSON.stringify([ids].flat().map(String));
    const seconds = Math.floor(platform.now() / 1000);
    platform.ping(encodeURI(`${settings.attributeUrl}?type=1000000&t=${seconds}&monitor=${monitor}`));
  }

  /** Starts the script-error reporter, as soon as there is one. */
  setupGrelm(options: Partial<GrelmOptions>): void {
    QvWaitObjectExist(globalThis, 'grelm', 100, 100000, (_result, reporter) => {
      (reporter as GRELM_REPORT | undefined)?.init(options);
    });
  }

  /** Tells the log-collection service of an error. */
  errorReport(text: string): void {
    const report = `BrimoH5:${this.playerInfo.toBrimoIdentString()},${maskSecrets(text)}`;
    platform.ping(`${settings.logUploadUrl}?${encodeURIComponent(report)}`);
  }
}
