import { bootArgs } from '../head/bootArgs';
import { mirvo } from '../head/mirvo';
import { platform, type Socket } from '../platform';
import { QvHttpsMap } from './QvHttpsMap';

/** The file of trusted certificates, for hosts that do not know them by themselves. */
export const caFile = { path: '' };

/** The address in the form that may be used: pages from https open encrypted links only. */
export function toGatewayUrl(url: string): string {
  return bootArgs.httpsMode ? QvHttpsMap.toWss(url) : url;
}

/** Opens a socket to a gateway; nothing on a host without sockets, or that refuses the address. */
export function createWebSocket(url: string): Socket | undefined {
  const address = toGatewayUrl(url);
  mirvo.logger.info(`create websocket for ${address}, certificates: ${caFile.path || "the host's"}`);
  try {
    const socket = platform.openSocket(address, caFile.path || undefined);
    if (socket) socket.binaryType = 'arraybuffer';
    else mirvo.logger.error('createWebSocket unsupport');
    return socket;
  } catch (error) {
    mirvo.logger.error(`cannot open ${address}: ${error}`);
    return undefined;
  }
}
