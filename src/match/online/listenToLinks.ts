import { EVENT_ID, onEvent } from '@/mirvo/event';
import { onNotifyClientExeCmd } from './expulsion';
import * as connection from './reconnect';

/** Hands over what the connection tells by an event, as long as it tells anything. */
export function hear<Data>(eventId: number, take: (data: Data) => void): void {
  onEvent<Data>(eventId, (_target, { data }) => {
    if (data !== undefined && data !== null) take(data);
  });
}

/** Hears from the first moment on when a link is lost or comes back, and when the hall sends the player away. */
export function listenToLinks(): void {
  hear(EVENT_ID.EVENT_ID_NOTIFY_RECONNECT_SUCC, connection.onHallLinkRestored);
  hear(EVENT_ID.EVENT_ID_NOTIFY_RECONNECT_FAIL, connection.onHandleReconnectFail);
  hear(EVENT_ID.EVENT_ID_NOTIFY_TRY_TO_RECONNECT, connection.onTryReconnect);
  hear(EVENT_ID.EVENT_ID_NOTIFY_NET_STATE_CHANGED, connection.onNetworkStateChanged);
  hear(EVENT_ID.EVENT_ID_NOTIFY_CLIENT_EXE_CMD, onNotifyClientExeCmd);
}
