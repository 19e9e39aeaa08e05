import { QvBuffer, QvStruct } from '@/records';
import { oi_symmetry_decrypt2, oi_symmetry_encrypt2 } from '@/records/codec';
import { CryptoAlgorithmType, CSHead, MsgHead, QvLen } from './heads';

/** The gateway closes a link with this code when its player has logged in anew since, here or elsewhere. */
export const OLD_TICKET = 4009;

/** 16 bytes, agreed on at the login. */
export type BodyKey = ArrayLike<number>;

/** A message as it arrived: its record begins at `position` of the buffer, which is in clear. */
export interface Frame {
  head: CSHead;
  message: InstanceType<typeof MsgHead>;
  buffer: QvBuffer;
  position: number;
}

/** What follows the frame head is no cipher under the receiver's key. */
export class CipherFault extends Error {
  constructor(
    readonly head: CSHead,
    readonly cipher: Uint8Array<ArrayBuffer>,
  ) {
    super(`cannot decipher ${cipher.length} bytes of frame ${head.Seq.tvalue}`);
  }
}

/**
 * The frame that carries a message. The caller fills the frame head's number, user and ticket; length
 * and cipher flag are set here. With a key everything behind the frame head is enciphered.
 */
export function buildFrame(
  head: CSHead,
  message: InstanceType<typeof MsgHead>,
  body: QvStruct,
  key?: BodyKey,
): Uint8Array<ArrayBuffer> {
  const length = new QvLen().fill({ Len: body.getCurrentSize() + 2 });
  const plain = QvStruct.getStructsEncodedBuffer(message, length, body).bytes;
  const content = key ? oi_symmetry_encrypt2(key, plain) : plain;
  const headSize = head.getCurrentSize();
  head.TotalLength.tvalue = headSize + content.length;
  head.setCryptoAlgorithm(key ? CryptoAlgorithmType.TEA : CryptoAlgorithmType.NONE);
  const frame = new QvBuffer(headSize + content.length);
  frame.setFromUint8Array(head.encodeToBuffer(frame, 0), content);
  return frame.bytes;
}

/**
 * Reads the heads of a frame. An enciphered one is deciphered under the key that `keyOf` finds for its
 * head. Throws a `CipherFault`, or a `RangeError` when the lengths are wrong.
 */
export function openFrame(received: QvBuffer, keyOf: (head: CSHead) => BodyKey | undefined): Frame {
  const head = new CSHead();
  let position = head.decodeFromBuffer(received, 0);
  let buffer = received;
  if (head.getCryptoAlgorithm() === CryptoAlgorithmType.TEA) {
    const cipher = received.getToUint8Array(position);
    const key = keyOf(head);
    const plain = key && oi_symmetry_decrypt2(key, cipher);
    if (!plain) throw new CipherFault(head, cipher);
    buffer = QvBuffer.fromUint8Array(plain);
    position = 0;
  }
  const message = new MsgHead();
  const length = new QvLen();
  position = QvStruct.decodeStructsFromBuffer(buffer, position, message, length);
  const bodyLength = buffer.getByteLength() - position;
  if (length.Len.tvalue !== bodyLength + 2) {
    throw new RangeError(
      `message ${message.MsgID.tvalue} has ${bodyLength} bytes, not ${length.Len.tvalue - 2}`,
    );
  }
  return { head, message, buffer, position };
}
