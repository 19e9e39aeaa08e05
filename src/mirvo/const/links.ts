/** The kinds of gateway link. */
export const FERRIN_TYPE = { hall: 0, gamesvr: 1, varnoksvr: 2 } as const;
export type FerrinType = (typeof FERRIN_TYPE)[keyof typeof FERRIN_TYPE];

/** Why a gateway link went offline. */
export const OFFLINE_REASON = {
  /** The link has no socket. */
  WS_IS_NULL: 3000,
  NET_IS_NOT_CONNECT: 3001,
  /** The game server answered the hello too late. */
  HELLO_RSP_TIMEOUT: 3002,
  SVR_CLOSE_CONNECT: 3003,
  /** The device changed its network. */
  HW_NET_IS_CHANGED: 3004,
  /** Somebody asked for a reconnection. */
  PLAY_DO_RECONNECT: 3005,
} as const;

/** The states of a socket. */
export const WS_READY_STATE = { CONNECTING: 0, OPEN: 1, CLOSING: 2, CLOSED: 3 } as const;

/** The states of an HTTP request. */
export const XHR_READY_STATE = { UNSENT: 0, OPENED: 1, HEADERS_RECEIVED: 2, LOADING: 3, DONE: 4 } as const;

/** What connects the device. */
export const NET_TYPE = {
  none: 0,
  mobile: 1,
  mobile2g: 2,
  mobile3g: 3,
  mobile4g: 4,
  wifi: 5,
  /** Some network: the host does not tell which. */
  connected: 6,
} as const;
