import { verValue2Str } from '@/base/versions';
import {
  CReqReportYorlPara,
  CRspReportYorlPara,
  MAX_REPORT_DATA_LEN,
  MSGID_C2S_REPORT_YORL,
} from '@/protocol/platform/monitor';
import { maskSecrets } from '@/records/secrets';
import { svrtype } from '@/records/svrtype';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import type { PlayerIdentity } from '../player';
import { settings } from '../settings';
import type { QvFileSystem } from '../storage/QvFileSystem';
import { QvFormatDate } from '../util/dates';
import { QvIntervalTask } from '../util/QvTimer';
import type { GatewayLink } from './GatewayLink';

const sendInterval = 60000;

/** Times the steps of a login and reports how they ended, one line each. No line is lost while the link is away. */
export class QvMonitor {
  /** By type and id. */
  private readonly begins = new Map<string, { time: number; extra: string | number }>();
  /** The lines that no report has delivered yet, the oldest first. */
  private lines: string[] = [];
  /** A report is under way, or the lines of the last run are being read. */
  private isSending = true;
  private readonly sendTask = new QvIntervalTask('QvMonitor-send', sendInterval, () => this.send());
  /** Holds the report under way, for the next run. */
  private readonly cachePath: string;

  constructor(
    private readonly playerInfo: PlayerIdentity,
    private readonly link: GatewayLink,
    private readonly fileSystem: QvFileSystem,
  ) {
    this.cachePath = `${fileSystem.getWritablePath()}/MIRVOMonitor.cache`;
    void this.loadCache();
  }

  reportMsgBegin(type: number, id: number, extra: string | number = ''): void {
    this.begins.set(`${type}/${id}`, { time: platform.now(), extra });
  }

  /** Reports the time since the begin, which stays: a second end counts from it too. */
  reportMsgEnd(type: number, id: number, result: number, info1 = '', info2 = ''): void {
    const begin = this.begins.get(`${type}/${id}`);
    if (begin) this.reportMsg(type, id, platform.now() - begin.time, result, begin.extra, info1, info2);
    else mirvo.logger.info(`monitor not cache type: ${type} id: ${id}`);
  }

  reportMsg(
    type: number,
    id: number,
    costInMs: number,
    result: number,
    extra: string | number = '',
    info1 = '',
    info2 = '',
  ): void {
    if (!settings.logLinkUrl) return;
    const { uin, openid, gameid, accounttype, clienttype } = this.playerInfo;
    const fields = [
      QvFormatDate(new Date(platform.now()), 'yyyyMMddhhmmss'),
      ...[uin, openid, 'deviceId', gameid, gameid, type, id, costInMs],
      ...[accounttype, clienttype, result, extra, '$ClientIP$', info1, info2, '$SvrTime$'],
      verValue2Str(mirvo.context?.getGameVersionCode() ?? 0),
    ];
    this.lines.push(`${maskSecrets(fields.join('|'))}\n`);
    this.send();
  }

  /** From now on waiting lines go out every minute. */
  restartSendTimer(): void {
    this.sendTask.resume(sendInterval);
  }

  private send(): void {
    if (this.isSending || this.lines.length === 0) return;
    this.isSending = true;
    const count = this.countForReport();
    const text = this.lines.slice(0, count).join('');
    this.fileSystem.writeFileAsync(this.cachePath, text).catch(logCacheFault);

    const request = new CReqReportYorlPara();
    request.GameID.tvalue = this.playerInfo.gameid;
    request.Uin.tvalue = this.playerInfo.uin;
    request.Data.tvalue = encode(text).subarray(0, MAX_REPORT_DATA_LEN);
    const answer = new CRspReportYorlPara();
    this.link.sendRequest(MSGID_C2S_REPORT_YORL, svrtype.FE_APPSTATUS, request, answer, (result) => {
      this.isSending = false;
      if (result !== 0 || answer.ResultID.tvalue !== 0) return;
      this.lines.splice(0, count);
      if (this.lines.length > 0) this.send();
      else this.fileSystem.unlink(this.cachePath).catch(logCacheFault);
    });
  }

  /** How many whole lines fit into one report. */
  private countForReport(): number {
    let size = 0;
    const end = this.lines.findIndex((line) => {
      size += encode(line).length;
      return size > MAX_REPORT_DATA_LEN;
    });
    return end === -1 ? this.lines.length : Math.max(end, 1);
  }

  /** Takes up the lines that the last run could not deliver. */
  private async loadCache(): Promise<void> {
    const text = await this.fileSystem.readFileAsync(this.cachePath).catch(() => '');
    if (text) await this.fileSystem.unlink(this.cachePath).catch(logCacheFault);
    const isWaiting = this.lines.length > 0;
    this.lines.unshift(...text.split(/^/m).filter((line) => line !== ''));
    this.isSending = false;
    if (isWaiting) this.send();
  }
}

function encode(text: string): Uint8Array {
  return new TextEncoder().encode(text);
}

function logCacheFault(error: unknown): void {
  mirvo.logger.warn(`monitor cache: ${error}`);
}
