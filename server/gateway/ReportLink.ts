import { buildFrame, openFrame } from '@/protocol/frame';
import { CSHead } from '@/protocol/heads';
import { CReqReportYorlPara, CRspReportYorlPara, MSGID_C2S_REPORT_YORL } from '@/protocol/platform/monitor';
import { QvBuffer } from '@/records';
import type { Servers } from '../Servers';
import { Allowance } from './Allowance';
import { CloseCode, type Link } from './Connection';
import type { LinkEvents } from './Gateway';
import { answer, headOf, Incoming } from './messages';

/** A client that starts reports each step of its login, later hardly anything. */
const PACE = { perSecond: 2, burst: 100 };
/** Lines of one report that are noted. */
const MOST_LINES = 200;

/** The third part of a line names the player's account at his host, which nothing keeps once he is forgotten. */
const withoutOpenId = (line: string) => line.replace(/^([^|]*\|[^|]*\|)[^|]*/, '$1');

/** A link for reports, in clear. It is open before any login, so that nobody shows a ticket, and nothing is believed. */
export class ReportLink implements LinkEvents {
  private isOpen = true;
  private readonly allowance: Allowance;

  constructor(
    private readonly servers: Servers,
    private readonly link: Link,
    private readonly ended: () => void,
  ) {
    this.allowance = new Allowance(servers.clock, PACE);
  }

  receive(bytes: Uint8Array<ArrayBuffer>): void {
    if (!this.isOpen) return;
    if (!this.allowance.take()) {
      this.end(CloseCode.refused);
      return;
    }
    try {
      this.take(bytes);
    } catch (error) {
      this.servers.log('warn', `a report is dropped: ${error}`);
      this.end(CloseCode.badFrame);
    }
  }

  closed(): void {
    if (this.isOpen) this.ended();
    this.isOpen = false;
  }

  end(code: number): void {
    this.link.close(code);
    this.closed();
  }

  /** Clients also say every other minute that they are there; that is answered by nobody. */
  private take(bytes: Uint8Array<ArrayBuffer>): void {
    const { head, message, buffer, position } = openFrame(QvBuffer.fromUint8Array(bytes), () => undefined);
    if (message.MsgID.tvalue !== MSGID_C2S_REPORT_YORL) return;
    const request = new Incoming(
      MSGID_C2S_REPORT_YORL,
      head.Seq.tvalue,
      message.MsgSeq.tvalue,
      buffer,
      position,
    );
    const { Data, GameID, Uin } = request.read(CReqReportYorlPara);
    for (const line of new TextDecoder().decode(Uint8Array.from(Data.tvalue)).split('\n', MOST_LINES)) {
      if (line) this.servers.log('info', `measured: ${JSON.stringify(withoutOpenId(line))}`);
    }
    const reply = answer(request, new CRspReportYorlPara().fill({ GameID: GameID.tvalue, Uin: Uin.tvalue }));
    const replyHead = new CSHead().fill({ Ver: 1, Seq: reply.seq, Uin: Uin.tvalue });
    this.link.send(buildFrame(replyHead, headOf(reply), reply.record));
  }
}
