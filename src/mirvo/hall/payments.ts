import { binaryToBase64str, oi_symmetry_encrypt2, QvStringToByteArray } from '../codec';
import { bootArgs, developmentArg } from '../head/bootArgs';
import { flags } from '../head/flags';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import { ATTR_ID, QvPlatAPI } from '../report/QvPlatAPI';
import { settings } from '../settings';
import { QvSafeParseJson } from '../util/json';
import { loadJSFile } from '../util/page';
import { AppendURLParam } from '../util/urls';
import type { QvHallManager } from './QvHallManager';

type Paid = (result: number, data?: unknown) => void;

/** The payment platform's script for web pages. */
interface PayScript {
  init(options: object, more: object): void;
  buy(order: object): void;
  /** An add-on of the script for iOS. */
  fixIos?: () => void;
}

/** The host page that opens payments in the Zuli in-app game host. */
interface PayPage {
  openPage(url: string, options: object, done: (answer?: { code: number; message: string }) => void): void;
}

const payResultSchemes = ['brimo-vantry://', settings.pay.resultScheme];

/** Builds that keep the test configuration never charge anybody. */
const isSandbox = (asked = false) => flags._QV_KEEP_INNER_CONFIG_ || asked;
const countOf = (buyCount: number) => Number(developmentArg('vantryBuyCount') ?? buyCount);

function countAttribute(hall: QvHallManager, id: number): void {
  new QvPlatAPI(hall.playerInfo).attrUpLoad(id);
}

/** The address of the page where the player pays. */
export function getVantryPayURL(hall: QvHallManager, buyCount: number): string {
  countAttribute(hall, ATTR_ID.VANTRY_PAY);
  const { mirvocfg, playerInfo } = hall;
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
  if (result) reportVantryPayResult(hall, result.code);
  return result;
}

function reportVantryPayResult(hall: QvHallManager, code: number): void {
  countAttribute(hall, code === 1 ? ATTR_ID.VANTRY_PAY_SUCC : ATTR_ID.VANTRY_PAY_FAIL);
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
  countAttribute(hall, ATTR_ID.VANTRY_PAY);
  const isInPelm = mirvo.context?.isInPelmAPP();
  const options = {
    https: bootArgs.httpsMode,
    sandbox: Number(isSandbox(sandbox)),
    timeout: 5,
    onload: handlers.onload,
    ontimeout: () => done(-2),
    onready: () => {
      script.fixIos?.();
      script.buy(orderOf(hall, countOf(buyCount)));
    },
    onpay: (code: number, data: unknown) => {
      reportVantryPayResult(hall, code);
      done(code, data);
    },
  };
  script.init(options, isInPelm ? { dev: 1, direct_pay_channel: 'pelm', as: '0' } : { dev: 1 });
}

function orderOf({ playerInfo }: QvHallManager, buy_quantity: number): object {
  const { pf, pfkey, vantryAppid: appid, openid, accesstoken: openkey } = playerInfo;
  const { vantrySessionid: session_id, vantrySessiontype: session_type } = playerInfo;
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
  const host = Reflect.get(globalThis, settings.hosts.zuliGame) as PayPage | undefined;
  const answered = (answer?: { code: number; message: string }) => {
    mirvo.logger.info(`payment page answered ${answer?.code}`);
    if (answer) done(answer.code, answer.message);
    else done(-2, '');
  };
  if (typeof host?.openPage !== 'function') answered();
  else host.openPage(`${settings.pay.hostPage}?params=${params}&_backkey=1&_wwv=4`, {}, answered);
}

/** Pays in the mini-game host of the Pelm messenger. */
export function payByVantryMina(hall: QvHallManager, buyCount: number, done: Paid, sandbox = false): void {
  const host = platform.miniGame;
  if (!host?.requestPayment) {
    done(-10000, 'no api pelm.requestVantryPayment');
    return;
  }
  countAttribute(hall, ATTR_ID.VANTRY_PAY);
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
      reportVantryPayResult(hall, 1);
      done(0);
    },
    ({ errCode = 0, errMsg = '' }) => {
      reportVantryPayResult(hall, errCode ? -1 : 1);
      done(errCode, errMsg);
    },
  );
}
