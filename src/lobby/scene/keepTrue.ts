import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { ServerTime } from '@/core/util/ServerTime';
import { clock, random } from '@/engine';
import { askEntrance } from '@/login/entrance';
import { EVENT_ID, onEvent } from '@/mirvo/event';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { CRspFetchMissionMsgPara } from '@/protocol/lobby/missions';
import { renewRelief } from '../coins/relief';

/** Ms between two looks at the clock. */
const LOOK = 60_000;
/** Seconds after a day's end until the servers are sure to know it, too. */
const LATE = 3;
/** Ms within which all games ask what is new. */
const SPREAD = 20_000;

/** When the day ends of which the lobby knows, in seconds since 1970; 0 before a login is answered. */
let dayEnds = 0;
/** The lobby has been asked for anew, and not all has been answered yet. */
let isAsking = false;

const isInLobby = () => SceneManager.getDestination() === SceneManager.getSelectScene();

/**
 * Phones keep a game open for weeks. What was asked for at the login is asked for again when the servers have been
 * away, and when a new day has begun: never in the middle of a match.
 */
export function keepTrue(): void {
  MessageCenter.addListen(keepTrue, onHallIsBack, MessageIDS.MsgID_HallIsBack);
  MessageCenter.addListen(keepTrue, askForNews, 'PriceRefused');
  MessageCenter.addListen(keepTrue, look, MessageIDS.MsgID_ChangeSceneEnd);
  MessageCenter.addListen(keepTrue, (isPaused) => isPaused || look(), 'ApplicationPause');
  MessageCenter.addListen(keepTrue, ({ answer }) => noteDay(answer), 'MissionsTold');
  MessageCenter.addListen(keepTrue, beginAnew, MessageIDS.MsgID_MirvoLoginInfo);
  // The servers tell their time to all when the operators have changed something. Not all may ask at once.
  onEvent(EVENT_ID.EVENT_ID_NOTIFY_SVR_TIME, () => clock.setTimeout(askForNews, random() * SPREAD));
  clock.setInterval(look, LOOK);
}

/** A login asks for everything by itself. */
function beginAnew(): void {
  dayEnds = 0;
  isAsking = false;
}

/** What was asked before may never be answered. */
function onHallIsBack(): void {
  isAsking = false;
  askForNews();
}

/** The operators may have changed the tables, or closed the game. */
function askForNews(): void {
  askEntrance();
  CustomConfigLoader.loadCfgFromSvr((_result, hasChanged) => {
    if (hasChanged) MessageCenter.sendMessage(MessageIDS.MsgID_TablesArrived, undefined, false);
  });
  look();
}

/** The daily missions end with the day. Those that the player looks at himself renew nothing else. */
function noteDay({ MissionInfoList }: InstanceType<typeof CRspFetchMissionMsgPara>): void {
  if (dayEnds !== 0 && !isAsking) return;
  dayEnds = Math.max(0, ...MissionInfoList.tvalue.map(({ EndTime }) => EndTime.tvalue));
  isAsking = false;
  // The servers are still in a day that is over here: somebody has put the device's clock forward.
  if (isDayOver()) MirvoFacade.getHallManager().queryServerTime();
}

const isDayOver = () => ServerTime.now() / 1000 >= dayEnds + LATE;

/** Renews what is had daily as soon as its day is over; again when the link was lost before all was answered. */
function look(): void {
  const session = DataModelManager.getModel('SessionModel');
  if (!isInLobby() || session.isInBackground) return;
  LocalManager.removeEveryDay();
  LocalManager.removeEveryWeek();
  if (!MirvoFacade.getCore().isHallFerrinOpened()) return;
  DataModelManager.getModel('BackpackDataModel').dropExpired();
  if (isAsking || dayEnds === 0 || !isDayOver()) return;
  isAsking = true;
  session.isNewUser = false;
  renewRelief();
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd, 'new day');
}
