import { provideServices } from '@/mirvo/MirvoFacade';
import { activityCenter } from './activityCenter';
import { addFriends } from './addFriends';
import { adsAndShop } from './adsAndShop';
import { chat } from './chat';
import { friends } from './friends';
import { gifts } from './gifts';
import { globalInfo } from './globalInfo';
import { mail } from './mail';
import { missions } from './missions';
import { followMoney, followMutes, notices } from './notices';
import { platform } from './platform';
import { profiles } from './profiles';
import { ranking } from './ranking';
import { reports } from './reports';
import { getPlayerInfo } from './signed';
import { treasureChests } from './treasureChests';
import { webServices } from './webServices';
import { welfare } from './welfare';

/** What the game asks of the hall, family by family. No two of them have an operation of the same name. */
export const families = [
  activityCenter,
  addFriends,
  adsAndShop,
  chat,
  friends,
  gifts,
  globalInfo,
  mail,
  missions,
  notices,
  platform,
  profiles,
  ranking,
  reports,
  treasureChests,
  webServices,
  welfare,
] as const;

type All<Union> = (Union extends unknown ? (one: Union) => void : never) extends (all: infer Joined) => void
  ? Joined
  : never;

/** The game's one client of the hall, the server of the lobby. */
export type HallManager = All<(typeof families)[number]> & { getPlayerInfo: typeof getPlayerInfo };

let hall: HallManager | undefined;

function getHallManager(): HallManager {
  if (!hall) {
    hall = Object.assign({ getPlayerInfo }, ...families) as HallManager;
    followMoney();
    followMutes();
  }
  return hall;
}

declare module '@/mirvo/MirvoFacade' {
  interface GameServices {
    getHallManager(): HallManager;
  }
}
provideServices({ getHallManager });
