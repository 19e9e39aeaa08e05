import type { Clock } from '@/base/clock';
import { seededRandom } from '@/base/random';
import { SteppedClock } from '@/base/SteppedClock';
import { openFrame } from '@/protocol/frame';
import { MsgHead, QvLen } from '@/protocol/heads';
import { QvBuffer, type QvStruct, type StructClass } from '@/records';
import { logIn } from '../../server/accounts/logins';
import { LoginKey } from '../../server/http/LoginKey';
import { Servers } from '../../server/Servers';
import { defaultSettings } from '../../server/settings';
import { memoryStore } from '../../server/store/memoryStore';
import type { Store } from '../../server/store/Store';
import { requestFrame } from './requestFrame';

/** One for all tests of a file: making it takes a while. */
export const privateKey = LoginKey.make();

export interface Told {
  id: number;
  type: number;
  seq: number;
  read<Message extends QvStruct>(recordClass: StructClass<Message>): Message;
}

/**
 * Servers on a clock of their own, if none is given. `lines` holds what the operator can read, `errors` what he would
 * have to look at, and `kept` what players have sent him.
 */
export function testServers(
  settings: Partial<typeof defaultSettings> = {},
  store = memoryStore(),
  clock = new SteppedClock(Date.UTC(2027, 0, 15, 12)),
) {
  const desk = new Desk();
  return { servers: serversOf(desk, settings, store, clock), clock, ...desk };
}

/** Where servers leave what the operator reads. */
export class Desk {
  readonly errors: string[] = [];
  readonly lines: string[] = [];
  readonly kept: Record<string, string> = {};
}

export function serversOf(
  { errors, lines, kept }: Desk,
  settings: Partial<typeof defaultSettings>,
  store: Store,
  clock: Clock,
  seed = 1,
): Servers {
  const log = (level: string, line: string) => {
    lines.push(line);
    if (level === 'error') errors.push(line);
  };
  return new Servers({
    clock,
    random: seededRandom(seed),
    store,
    log,
    archive: {
      keep: (label, text) => {
        kept[label] = text;
      },
      forget: (uin) => {
        for (const label of Object.keys(kept)) if (label.endsWith(`-of-${uin}`)) delete kept[label];
      },
    },
    privateKey,
    settings: { ...defaultSettings, standForHosts: true, ...settings },
  });
}

/** A player who speaks to the servers in frames, without the game. */
export class TestPlayer {
  /** What came and was not taken yet, oldest first. */
  readonly told: Told[] = [];
  readonly key: Uint8Array<ArrayBuffer>;
  readonly ticket: Uint8Array<ArrayBuffer>;
  readonly uin: number;
  /** Set when the servers ended the link. */
  closeCode: number | undefined;
  private link: ReturnType<Servers['connect']> | undefined;
  private seq = 1;

  constructor(
    protected readonly servers: Servers,
    openId: string,
  ) {
    this.uin = (servers.accounts.find(8, openId) ?? servers.accounts.create(8, openId)).uin;
    const { ticket, bodyKey } = logIn(servers, this.uin);
    this.ticket = ticket;
    this.key = bodyKey;
  }

  /** Opens a link, such as "/hall". Unless told, each player is at home somewhere else, on this machine. */
  connect(path: string, address = `127.${this.uin}`): this {
    this.closeCode = undefined;
    const send = (bytes: Uint8Array<ArrayBuffer>) => this.take(bytes);
    const close = (code: number) => {
      this.closeCode = code;
    };
    this.link = this.servers.connect(path, { send, close }, { address });
    return this;
  }

  disconnect(): void {
    this.link?.closed();
  }

  /** Sends bytes as they are. */
  sendBytes(bytes: Uint8Array<ArrayBuffer>): void {
    this.link?.receive(bytes);
  }

  send(id: number, record: QvStruct, { uin = this.uin, ticket = this.ticket, key = this.key } = {}): number {
    this.sendBytes(requestFrame({ uin, ticket, key }, ++this.seq, id, record));
    return this.seq;
  }

  /** Sends a request and gives its answer, which must come at once. */
  ask<Answer extends QvStruct>(id: number, request: QvStruct, answerClass: StructClass<Answer>): Answer {
    this.send(id, request);
    return this.next(id).read(answerClass);
  }

  /** Takes the first message of an id out of what was told. */
  next(id: number): Told {
    const at = this.told.findIndex((message) => message.id === id);
    const [found] = at < 0 ? [] : this.told.splice(at, 1);
    if (!found) throw new Error(`No message ${id}; there are ${this.told.map((message) => message.id)}`);
    return found;
  }

  protected take(bytes: Uint8Array<ArrayBuffer>): void {
    const { head, message, buffer, position } = openFrame(QvBuffer.fromUint8Array(bytes), () => this.key);
    if (message.MsgID.tvalue !== 15814) {
      this.told.push(toldOf(message, head.Seq.tvalue, buffer, position));
      return;
    }
    const count = buffer.qvGetUint16(position);
    let at = position + 2;
    for (let i = 0; i < count; i++) {
      const inner = new MsgHead();
      const length = new QvLen();
      const start = length.decodeFromBuffer(buffer, inner.decodeFromBuffer(buffer, at + 2));
      this.told.push(toldOf(inner, head.Seq.tvalue, buffer, start));
      at = start + length.Len.tvalue - 2;
    }
  }
}

function toldOf(head: InstanceType<typeof MsgHead>, seq: number, buffer: QvBuffer, position: number): Told {
  return {
    id: head.MsgID.tvalue,
    type: head.MsgType.tvalue,
    seq,
    read(recordClass) {
      const record = new recordClass();
      record.decodeFromBuffer(buffer, position);
      return record;
    },
  };
}
