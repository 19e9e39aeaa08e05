import type { TimerId } from '@/base/clock';
import { buildFrame, OLD_TICKET, openFrame } from '@/protocol/frame';
import {
  BookRouteType,
  CryptoAlgorithmType,
  CSHead,
  msgtype,
  ReqBookRouter,
  RspBookRouter,
} from '@/protocol/heads';
import { msgid } from '@/protocol/msgid';
import { QvBuffer } from '@/records';
import { QvByteArrayToHexStr, QvHexStrToByteArray } from '@/records/codec';
import { loginsOf, useLogin } from '../accounts/logins';
import type { Gateway } from './Gateway';
import { answer, headOf, Incoming, type Outgoing, Wrapper } from './messages';
import { isPrivate, type Origin } from './origin';
import type { Listener, Session } from './Session';

/** Why the gateway ends a link. */
export const CloseCode = { badFrame: 4005, refused: 4008, oldTicket: OLD_TICKET } as const;

/** The transport below a link: a WebSocket, or its like in memory. */
export interface Link {
  send(bytes: Uint8Array<ArrayBuffer>): void;
  close(code: number): void;
}

/** So many bytes take as much work as another message. */
const KILOBYTE = 1000;
/** Writing a record takes as much work as so many messages. */
const RECORD = 5;

/** One link. Its first frame shows whose it is; from then on it is that player's. */
export class Connection implements Session {
  readonly number: number;
  uin = 0;
  clientType = 0;
  accountType = 0;
  ticket = '';
  private bodyKey: Uint8Array<ArrayBuffer> | undefined;
  private dialogId = 0;
  /** Whether the player enciphers: then the gateway does, too. */
  private enciphers = true;
  private isOpen = true;
  /** Its player has sent a frame that nobody else can make. */
  private isKnown = false;
  private readonly patience: TimerId;

  constructor(
    private readonly gateway: Gateway,
    readonly listener: Listener,
    private readonly link: Link,
    readonly origin: Origin,
    private ended: () => void,
  ) {
    this.number = ++gateway.opened;
    const { clock, settings } = gateway.servers;
    this.patience = clock.setTimeout(() => this.end(CloseCode.refused), settings.links.ticketWait);
  }

  /** A frame came in. */
  receive(bytes: Uint8Array<ArrayBuffer>): void {
    if (!this.isOpen) return;
    let message: Incoming | undefined;
    try {
      message = this.open(bytes);
    } catch (error) {
      if (!this.isOpen) return;
      this.gateway.servers.log('warn', `a frame of player ${this.uin} is dropped: ${error}`);
      this.end(CloseCode.badFrame);
      return;
    }
    if (!this.isOpen) return;
    if (!message) this.end(CloseCode.refused);
    else if (!this.gateway.messages.take(this.uin, 1 + bytes.length / KILOBYTE)) {
      this.gateway.servers.log('warn', `player ${this.uin} sends too much`);
      this.end(CloseCode.refused);
    } else if (message.id === msgid.ID_C2S_BOOK_ROUTE) this.bookRoute(message);
    else this.serve(message);
  }

  /** Nobody knows before how much it will write. */
  private serve(message: Incoming): void {
    const { store } = this.gateway.servers;
    const before = store.writes;
    this.listener.receive(this, message);
    this.gateway.messages.charge(this.uin, (store.writes - before) * RECORD);
  }

  /** The transport is gone. */
  closed(): void {
    if (!this.isOpen) return;
    this.isOpen = false;
    this.gateway.servers.clock.clearTimeout(this.patience);
    this.ended();
    if (!this.isKnown) return;
    this.gateway.forget(this);
    this.listener.closed(this);
  }

  send(...messages: Outgoing[]): void {
    if (!this.isOpen || messages.length === 0) return;
    // A game server sends everything wrapped.
    if (this.listener !== this.gateway.servers.game) {
      for (const message of messages) this.write(message);
      return;
    }
    const record = new Wrapper(messages);
    this.write({ id: msgid.ID_S2C_BZQ_WRAPPER_MESSAGE, type: msgtype.Notify, seq: 0, msgSeq: 0, record });
  }

  close(): void {
    this.end(1000);
  }

  end(code: number): void {
    if (!this.isOpen) return;
    this.link.close(code);
    this.closed();
  }

  /** The message in a frame; nothing when its sender is not who he says. */
  private open(bytes: Uint8Array<ArrayBuffer>): Incoming | undefined {
    const frame = openFrame(QvBuffer.fromUint8Array(bytes), (head) => this.keyOf(head));
    const { head, message, buffer, position } = frame;
    if (!this.isOf(head)) return undefined;
    this.enciphers = isEnciphered(head);
    this.dialogId = head.DialogID.tvalue;
    if (!this.isKnown) this.begin();
    return new Incoming(message.MsgID.tvalue, head.Seq.tvalue, message.MsgSeq.tvalue, buffer, position);
  }

  private keyOf(head: CSHead): Uint8Array<ArrayBuffer> | undefined {
    return this.isOf(head) ? this.bodyKey : undefined;
  }

  /** The link is its player's from now on. */
  private begin(): void {
    const place = this.gateway.placeOf(this);
    if (!place) {
      this.end(CloseCode.refused);
      return;
    }
    this.ended();
    this.ended = place;
    this.isKnown = true;
    useLogin(this.gateway.servers, this.uin, this.ticket);
    this.gateway.servers.clock.clearTimeout(this.patience);
    this.gateway.know(this);
    this.listener.connected(this);
  }

  /** Whether a frame shows the ticket of this link's player, which is the first one that it shows. */
  private isOf(head: CSHead): boolean {
    // Where others can read along a frame in clear proves nothing: its ticket may have been overheard.
    if (!isPrivate(this.origin) && !isEnciphered(head)) return false;
    const ticket = QvByteArrayToHexStr(head.Option.tvalue);
    if (this.uin) return head.Uin.tvalue === this.uin && ticket === this.ticket;
    const account = this.gateway.servers.accounts.get(head.Uin.tvalue);
    const login = account && loginsOf(account).find((one) => isSame(one.ticket, ticket));
    if (!login || !ticket) {
      this.end(CloseCode.oldTicket);
      return false;
    }
    this.ticket = ticket;
    this.bodyKey = QvHexStrToByteArray(login.bodyKey);
    this.uin = account.uin;
    this.clientType = account.clientType;
    this.accountType = account.accountType;
    return true;
  }

  /** Everything on a link goes to one server already, so that there is nothing to book. */
  private bookRoute(message: Incoming): void {
    const { SvrType, SvrID } = message.read(ReqBookRouter);
    const RouteType = BookRouteType.EBRT_SVRTYPE_SVRID_BOOK_ROUTE;
    const reply = new RspBookRouter().fill({ RouteType, RouteInfoLen: 4 });
    this.write(answer(message, reply.fill({ SvrType: SvrType.tvalue, SvrID: SvrID.tvalue })));
  }

  private write(message: Outgoing): void {
    const head = new CSHead().fill({ Ver: 1, Seq: message.seq, DialogID: this.dialogId, Uin: this.uin });
    this.link.send(
      buildFrame(head, headOf(message), message.record, this.enciphers ? this.bodyKey : undefined),
    );
  }
}

const isEnciphered = (head: CSHead) => head.getCryptoAlgorithm() === CryptoAlgorithmType.TEA;

/** Compares two secrets in a time that tells nothing about them. */
function isSame(known: string, shown: string): boolean {
  if (known.length !== shown.length) return false;
  let differences = 0;
  for (let i = 0; i < known.length; i++) differences |= known.charCodeAt(i) ^ shown.charCodeAt(i);
  return differences === 0;
}
