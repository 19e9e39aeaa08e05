import type { QvBuffer, QvStruct } from '@/records';

/** What the log-service link asks of a connection to a gateway. */
export interface GatewayLink {
  /** How long a try waits for the socket to open, in ms. */
  connectTimeout: number;
  /** From now on frames go out without a ticket and unencrypted. */
  setPlainMode(): void;
  setOfflineDelegate(work: (reason: number) => void): void;
  /** Called when a send finds the link closed and nobody opening it. */
  setSendErrorDelegate(work: () => void): void;
  connectWithRetry(
    done: ((result: number) => void) | undefined,
    mostTries: number,
    addressOf: (attempt: number) => string,
    onOpen: () => void,
  ): unknown;
  /** The handler reads the record at the position and gives the position behind it. */
  registerMsgCallback(
    msgId: number,
    handler: (link: unknown, buffer: QvBuffer, position: number) => unknown,
  ): void;
  unregisterMsgCallback(msgId: number): void;
  sendNotify(msgId: number, serverType: number, message: QvStruct): unknown;
  /** The result is 0 once the answer is filled. */
  sendRequest<Answer extends QvStruct>(
    msgId: number,
    serverType: number,
    request: QvStruct,
    answer: Answer,
    done: (result: number) => void,
  ): unknown;
}
