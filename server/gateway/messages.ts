import { MsgHead, msgtype, QvLen } from '@/protocol/heads';
import { type QvBuffer, QvStruct, record, type StructClass } from '@/records';

/** Its sender is to blame, not a service. */
export class DamagedMessage extends Error {}

/** A message that a player sent. */
export class Incoming {
  constructor(
    readonly id: number,
    /** Number of the frame; the answer carries it. */
    readonly seq: number,
    readonly msgSeq: number,
    private readonly buffer: QvBuffer,
    private readonly position: number,
  ) {}

  read<Message extends QvStruct>(recordClass: StructClass<Message>): Message {
    const message = new recordClass();
    try {
      message.decodeFromBuffer(this.buffer, this.position);
    } catch (error) {
      throw new DamagedMessage(`message ${this.id} cannot be read: ${error}`);
    }
    return message;
  }
}

/** A message to a player. */
export interface Outgoing {
  id: number;
  type: number;
  /** Number of the frame: that of the request, or 0. */
  seq: number;
  msgSeq: number;
  record: QvStruct;
}

export function answer({ id, seq, msgSeq }: Incoming, record: QvStruct): Outgoing {
  return { id, type: msgtype.Response, seq, msgSeq, record };
}

/** A message that nobody asked for. */
export function notice(id: number, record: QvStruct): Outgoing {
  return { id, type: msgtype.Notify, seq: 0, msgSeq: 0, record };
}

export function headOf({ id, type, msgSeq }: Outgoing): InstanceType<typeof MsgHead> {
  return new MsgHead().fill({ MsgID: id, MsgType: type, MsgSeq: msgSeq });
}

/** The bytes of a record that goes to many. */
export class Written extends record('Written', {}) {
  private readonly bytes: Uint8Array;

  constructor(contents?: QvStruct) {
    super();
    this.bytes = contents?.serializeToByteArray() ?? new Uint8Array();
  }

  override getCurrentSize(): number {
    return this.bytes.length;
  }

  override encodeToBuffer(buffer: QvBuffer, position: number): number {
    return buffer.setFromUint8Array(position, this.bytes);
  }
}

/**
 * The messages of a game server, one behind the other, after their number. Each has its length, its head and the length
 * of its body.
 */
export class Wrapper extends record('Wrapper', {}) {
  private readonly parts: QvStruct[];

  constructor(messages: readonly Outgoing[] = []) {
    super();
    const parts = messages.flatMap((message) => {
      const head = headOf(message);
      const body = new QvLen().fill({ Len: message.record.getCurrentSize() + 2 });
      const whole = new QvLen().fill({ Len: head.getCurrentSize() + body.Len.tvalue });
      return [whole, head, body, message.record];
    });
    this.parts = [new QvLen().fill({ Len: messages.length }), ...parts];
  }

  override getCurrentSize(): number {
    return this.parts.reduce((size, part) => size + part.getCurrentSize(), 0);
  }

  override encodeToBuffer(buffer: QvBuffer, position: number): number {
    return QvStruct.encodeStructsToBuffer(buffer, position, ...this.parts);
  }
}
