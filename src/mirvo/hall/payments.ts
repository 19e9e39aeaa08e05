import { flags } from '@/base/flags';
import { binaryToBase64str, oi_symmetry_encrypt2, QvStringToByteArray } from '@/records/codec';
import type { QvPlayer } from '../core/QvPlayer';
import { bootArgs, developmentArg } from '../head/bootArgs';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import { ATTR_ID, QvPlatAPI } from '../report/QvPlatAPI';
import { settings } from '../settings';
import { zuliGameHost } from '../storage/hosts';
import { QvSafeParseJson } from '../util/json';
import { loadJSFile } from '../util/page';
import { AppendURLParam } from '../util/urls';
import type { QvHallManager } from './QvHallManager';

export type Paid = (result: number, data?: unknown) => void;

/** The payment platform's script for web pages. */
interface PayScript {
  init(options: object, more: object): void;
  buy(order: object): void;
  /** An add-on of the script for iOS. */
  fixIos?: () => void;
}

const payResultSchemes = ['brimo-vantry://', settings.pay.resultScheme];

/** Builds that keep the test configuration never charge anybody. */
export const isSandbox = (asked = false) => flags._QV_KEEP_INNER_CONFIG_ || asked;
const countOf = (buyCount: number) => Number(developmentArg('vantryBuyCount') ?? buyCount);

function countAttribute(player: QvPlayer, id: number): void {
  new QvPlatAPI(player).attrUpLoad(id);
}

/** The address of the page where the player pays. */
export function getVantryPayURL(hall: QvHallManager, buyCount: number): string {
  const { mirvocfg, playerInfo } = hall;
  countAttribute(playerInfo, ATTR_ID.VANTRY_PAY);
  const base = flags._QV_KEEP_INNER_CONFIG_ ? mirvocfg.getPaySandboxUrl() : mirvocfg.getPayUrl();
  const count = developmentArg('isTestVantryBuy') ? 1 : buyCount;
  const { pf, pfkey, vantryAppid, openid, accesstoken, vantrySessionid, vantrySessiontype } = playerInfo;
  const order = `pf=${pf}&pfkey=${pfkey}&buyCount=${count}&appid=${vantryAppid}`;
  const who = `openid=${openid}&openkey=${accesstoken}`;
  return AppendURLParam(
    base,
    `${order}&${who}&session_id=${vantrySessionid}&session_type=${vantrySessiontype}`,
  );
}

/** Reads an address with which the payment page tells how it went. */
export function isVantryPaySuccCallback(hall: QvHallManager, url: string): { code: number } | undefined {
  if (!payResultSchemes.some((scheme) => url.startsWith(scheme))) return undefined;
  const result = QvSafeParseJson<{ code: number }>(url.slice(url.indexOf('//') + 2));
  if (result) reportPayment(hall.playerInfo, result.code);
  return result;
}

/** Counts how a payment has ended; 1 is a success. */
export function reportPayment(player: QvPlayer, code: number): void {
  countAttribute(player, code === 1 ? ATTR_ID.VANTRY_PAY_SUCC : ATTR_ID.VANTRY_PAY_FAIL);
}

/** Pays with the payment platform's script. */
export function payByVantryWeb(
  hall: QvHallManager,
  buyCount: number,
  done: Paid,
  sandbox = false,
  handlers: { onload?: () => void } = {},
): void {
  const script = Reflect.get(globalThis, settings.pay.scriptName) as PayScript | undefined;
  if (!script) {
    loadJSFile(settings.pay.script, (result) => {
      if (result === 0 && settings.pay.scriptName in globalThis) {
        payByVantryWeb(hall, buyCount, done, sandbox, handlers);
        return;
      }
      mirvo.logger.error('fail to load vantry script');
      done(-1);
    });
    return;
  }
  const order = makeOrder(hall.playerInfo, buyCount);
  const isInPelm = mirvo.context?.isInPelmAPP();
  const options = {
    https: bootArgs.httpsMode,
    sandbox: Number(isSandbox(sandbox)),
    timeout: 5,
    onload: handlers.onload,
    ontimeout: () => done(-2),
    onready: () => {
      script.fixIos?.();
      script.buy(order);
    },
    onpay: (code: number, data: unknown) => {
      reportPayment(hall.playerInfo, code);
      done(code, data);
    },
  };
  script.init(options, isInPelm ? { dev: 1, direct_pay_channel: 'pelm', as: '0' } : { dev: 1 });
}

/** What the player wants to pay for, as the payment platform reads it. */
export function makeOrder(player: QvPlayer, buyCount: number): object {
  countAttribute(player, ATTR_ID.VANTRY_PAY);
  const { pf, pfkey, vantryAppid: appid, openid, accesstoken: openkey } = player;
  const { vantrySessionid: session_id, vantrySessiontype: session_type } = player;
  const buy_quantity = countOf(buyCount);
  const order = { from_h5: 1, zoneid: 1, type: 'game', pf, pfkey, buy_quantity, appid, openid, openkey };
  return { ...order, session_id, session_type, extend: { hideOfferName: true } };
}

/** Pays on a page of the Zuli in-app game host. */
export function payByVantryWebInGameHost(hall: QvHallManager, buyCount: number, done: Paid): void {
  const { openid, accesstoken, pf, pfkey, vantryAppid: appid } = hall.playerInfo;
  const buy_quantity = countOf(buyCount);
  const order = { openid, accesstoken, pf, pfkey, appid, buy_quantity, sandbox: isSandbox() };
  const text = new TextEncoder().encode(JSON.stringify(order));
  const ciphered = oi_symmetry_encrypt2(QvStringToByteArray(settings.pay.pageKey), text);
  const params = encodeURIComponent(binaryToBase64str(ciphered));
  const answered = (answer?: { code: number; message: string }) => {
    mirvo.logger.info(`payment page answered ${answer?.code}`);
    if (answer) done(answer.code, answer.message);
    else done(-2, '');
  };
  const host = zuliGameHost();
  if (host) host.openPage(`${settings.pay.hostPage}?params=${params}&_backkey=1&_wwv=4`, {}, answered);
  else answered();
}

/** Pays in the mini-game host of the Pelm messenger. */
export function payByVantryMina(hall: QvHallManager, buyCount: number, done: Paid, sandbox = false): void {
  const host = platform.miniGame;
  if (!host?.requestPayment) {
    done(-10000, 'no api pelm.requestVantryPayment');
    return;
  }
  countAttribute(hall.playerInfo, ATTR_ID.VANTRY_PAY);
  const { vantryAppid, appid, basePf = '' } = hall.playerInfo;
  const order = {
    mode: 'game',
    env: Number(isSandbox(sandbox)),
    offerId: vantryAppid,
    loginPelmAppId: appid,
    changePelmOpenId: '1',
    platform: basePf,
    buyQuantity: countOf(buyCount),
    zoneId: '1',
  };
  host.requestPayment(order).then(
    () => {
      reportPayment(hall.playerInfo, 1);
      done(0);
    },
    ({ errCode = 0, errMsg = '' }) => {
      reportPayment(hall.playerInfo, errCode ? -1 : 1);
      done(errCode, errMsg);
    },
  );
}
