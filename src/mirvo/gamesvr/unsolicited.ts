import * as gamesvr from '@/protocol/gamesvr';
import { CRspGetReliefFunds } from '@/protocol/platform/dbAssist';
import type { QvStruct, StructClass } from '@/records';
import { EVENT_ID } from '../event';
import { mirvo } from '../head/mirvo';
import type { QvGameSvrFerrin } from './QvGameSvrFerrin';

type Handler = (link: QvGameSvrFerrin, record: QvStruct) => void;

const takes = <Message extends QvStruct>(
  id: number,
  _class: StructClass<Message>,
  handle: (link: QvGameSvrFerrin, record: Message) => void,
): [number, Handler] => [id, handle as Handler];

const tells = (id: number, eventId: number): [number, Handler] => [
  id,
  (link, msg) => link.fireEvent(eventId, { msg }),
];

/** What becomes of a message that no request waits for, by its id; the others are only for those who registered. */
export const unsolicited = new Map<number, Handler>([
  takes(gamesvr.MSGID_C2S_BZQ_LOGOUT, gamesvr.CResponseLogoutBZQPara, (link, { LogoutReason, ResultStr }) => {
    const data = { reason: LogoutReason.tvalue, msg: ResultStr.tvalue };
    link.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_SVR_HELP_LOGOUT, data);
    link.setKicked(true);
    link.setIsInRoom(false);
  }),
  tells(gamesvr.MSGID_C2S_BZQ_SITDOWN, EVENT_ID.EVENT_ID_NOTIFY_SVR_HELP_SITDOWN),
  tells(gamesvr.MSGID_C2S_BZQ_STANDUP, EVENT_ID.EVENT_ID_NOTIFY_SVR_HELP_STANDUP),
  tells(gamesvr.MSGID_C2S_BZQ_READY, EVENT_ID.EVENT_ID_NOTIFY_SVR_HELP_READY),
  takes(
    gamesvr.MSGID_S2C_BZQ_NOTIFY_GAME_EVENT,
    gamesvr.CNotifyGameEvent2ClientBZQPara,
    (link, { GameEvent }) => {
      for (const roomEvent of GameEvent.tvalue) {
        const roomEventID = roomEvent.EventID.tvalue;
        mirvo.logger.info(`room event ${gamesvr.GAME_EVENT_ID_DESC[roomEventID] ?? roomEventID}`);
        link.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_GAME_ROOM_EVENT, { roomEventID, roomEvent });
      }
    },
  ),
  takes(gamesvr.MSGID_S2C_BZQ_NOTIFY_GAME_DATA, gamesvr.CNotifyGameDataBZQPara, (link, { GameData }) =>
    link.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_GAME_SO_EVENT, { byteArray: GameData.tvalue }),
  ),
  [CRspGetReliefFunds.MsgID, (link, rsp) => link.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_PRESENT_BEAN, { rsp })],
]);
