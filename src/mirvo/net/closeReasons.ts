import { flags } from '@/base/flags';

const reasons: Record<number, string> = {
  1000: 'The purpose of the connection has been fulfilled',
  1001: 'An endpoint is going away: a server stops or a page is left',
  1002: 'An endpoint ends the connection because of a protocol error',
  1003: 'An endpoint received a type of data that it cannot accept',
  1004: 'Reserved: its meaning may be defined in the future',
  1005: 'No status code was given',
  1006: 'The connection ended without a close frame',
  1007: 'An endpoint received data that does not fit the type of its message',
  1008: 'An endpoint received a message that violates its policy',
  1009: 'An endpoint received a message that is too big for it to process',
  1010: 'The client expected an extension that the server did not negotiate',
  1011: 'The server met an unexpected condition',
  1015: 'The TLS handshake failed',
  // The gateway's own
  4000: 'Debug close connection',
  4001: 'Socket request timeout',
  4002: 'Socket response timeout',
  4003: 'Recv msg frame lengh is not support',
  4004: 'SendData Failed',
  4005: 'Recv protol len not match',
  4006: 'Error epollEvent',
  4007: 'RecvData Failed',
  4008: 'Server close cmd',
  4009: 'The player has logged in anew since',
};

/** What the code of a closed socket means; empty in release builds. */
export function getWsCloseReason(code: number): string {
  return flags._QV_DEBUG_ ? (reasons[code] ?? 'Unknown reason') : '';
}
