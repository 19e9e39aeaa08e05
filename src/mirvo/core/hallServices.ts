import type * as accountProfile from '../hall/accountProfile';
import * as configUpdates from '../hall/configUpdates';
import * as customConfig from '../hall/customConfig';
import type * as dates from '../hall/dates';
import type * as exchange from '../hall/exchange';
import type * as feedback from '../hall/feedback';
import * as mails from '../hall/mails';
import * as payments from '../hall/payments';
import type * as playerInfo from '../hall/playerInfo';
import type { QvHallManager } from '../hall/QvHallManager';
import * as reports from '../hall/reports';

/** What the services behind the hall do for the game. */
export const hallServices = { ...configUpdates, ...customConfig, ...mails, ...payments, ...reports };

/** Services that few players use: their code comes with the first call. */
export const rareServices = {
  accountProfile: {
    load: () => import('../hall/accountProfile'),
    names: ['fetchAccountProfile', 'fetchZuliProfile', 'fetchPelmProfile'],
  },
  dates: {
    load: () => import('../hall/dates'),
    names: [
      ...['queryRoomOnlineInfo', 'reqQueryRelationRank', 'reqFetchOnlineFriends', 'reqFetchDateList'],
      ...['reqCreateDate', 'reqQueryDate', 'reqQueryDateByDateStr', 'reqInviteFriend', 'reqNotifyDateState'],
    ],
  },
  exchange: {
    load: () => import('../hall/exchange'),
    names: ['reqExchange', 'reqExchangeRecords', 'reqExchangeLimit'],
  },
  feedback: {
    load: () => import('../hall/feedback'),
    names: ['sendPlayerFeedback', 'sendGameBarMsgToFriend', 'sendGameShareMsgToFriend'],
  },
  playerInfo: {
    load: () => import('../hall/playerInfo'),
    names: ['fetchPlayerBackground', 'queryPlayerInfoByBitflag', 'queryPlayerConfig', 'updatePlayerConfig'],
  },
} satisfies Record<string, { load: () => Promise<object>; names: string[] }>;

type Services = typeof hallServices &
  typeof accountProfile &
  typeof dates &
  typeof exchange &
  typeof feedback &
  typeof playerInfo;

type Bound<Service> = Service extends (hall: QvHallManager, ...args: infer Args) => infer Result
  ? (...args: Args) => Result
  : never;

/** The same for a caller who has no hall manager in his hands. */
export type HallServices = { [Name in keyof Services]: Bound<Services[Name]> };
