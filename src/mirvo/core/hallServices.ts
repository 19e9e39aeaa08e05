import * as accountProfile from '../hall/accountProfile';
import * as configUpdates from '../hall/configUpdates';
import * as customConfig from '../hall/customConfig';
import * as dates from '../hall/dates';
import * as exchange from '../hall/exchange';
import * as feedback from '../hall/feedback';
import * as mails from '../hall/mails';
import * as payments from '../hall/payments';
import * as playerInfo from '../hall/playerInfo';
import type { QvHallManager } from '../hall/QvHallManager';
import * as reports from '../hall/reports';

/** What the services behind the hall do for the game. */
export const hallServices = {
  ...accountProfile,
  ...configUpdates,
  ...customConfig,
  ...dates,
  ...exchange,
  ...feedback,
  ...mails,
  ...payments,
  ...playerInfo,
  ...reports,
};

type Bound<Service> = Service extends (hall: QvHallManager, ...args: infer Args) => infer Result
  ? (...args: Args) => Result
  : never;

/** The same for a caller who has no hall manager in his hands. */
export type HallServices = {
  [Name in keyof typeof hallServices]: Bound<(typeof hallServices)[Name]>;
};
