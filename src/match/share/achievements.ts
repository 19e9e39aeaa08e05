import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import { ShareSubTypes } from '@/login/reports/SnsType';
import { RequestExpID } from '@/protocol/lobby/common';

/** How often a day an achievement is offered, and where. */
interface Offers {
  TarvoStreakTiems?: number;
  TarvoPickChessTiems?: number;
  /** Captures that are worth telling. */
  TarvoPickChessCount?: number;
  TarvoNoBeKickTiems?: number;
  TarvoFirstWinTiems?: number;
  TarvoShowSharePanelAPKSwitch?: boolean;
  TarvoShowSharePanelFBSwitch?: boolean;
  TarvoShowShareTipsAPKSwitch?: boolean;
  TarvoShowShareTipsFBSwitch?: boolean;
}

interface Achievement {
  /** A value of `SharePanelType`. */
  type: number;
  /** What the servers call its experience, and how the statistics name it. */
  reward: number;
  subtype: number;
  /** What is told of it, with its number. */
  text: string;
  perDay: keyof Offers;
  count: () => number;
  isWorth: (count: number, offers: Offers) => boolean;
}

const { streak, pickChess, noBeKick, firstWin } = ConstDefine.SharePanelType;
const { SST_3win, SST_10kick, SST_Nokick, SST_Firstwin } = ShareSubTypes;

const game = () => DataModelManager.getModel('GameInfoModel');
const record = () => DataModelManager.getModel('GameLocalRecordModel');
const self = () => DataModelManager.getModel('PlayerInfoModel').getPlayer(ConstDefine.MyLocalSeatID);
const uin = () => game().userUin ?? 0;
const offers = () => CommonCfgModel.getCommonDataByKey<Offers>('TarvoShowSharePanelSwitch') ?? {};

/** The best comes first. */
export const achievements: readonly Achievement[] = [
  {
    type: streak,
    reward: RequestExpID.streakID,
    subtype: SST_3win,
    text: 'ShareGame.Streak',
    perDay: 'TarvoStreakTiems',
    count: () => game().playerStreakTimes,
    isWorth: (wins) => wins > 0 && wins % 3 === 0,
  },
  {
    type: pickChess,
    reward: RequestExpID.pickChessID,
    subtype: SST_10kick,
    text: 'ShareGame.Captures',
    perDay: 'TarvoPickChessTiems',
    count: () => self()?.KickCount ?? 0,
    isWorth: (captures, { TarvoPickChessCount = 0 }) => captures >= TarvoPickChessCount,
  },
  {
    type: noBeKick,
    reward: RequestExpID.noBeKickID,
    subtype: SST_Nokick,
    text: 'ShareGame.Uncaught',
    perDay: 'TarvoNoBeKickTiems',
    count: () => self()?.BeKickedCount ?? 1,
    isWorth: (losses) => losses === 0,
  },
  {
    type: firstWin,
    reward: RequestExpID.firstWinID,
    subtype: SST_Firstwin,
    text: 'ShareGame.First_Win',
    perDay: 'TarvoFirstWinTiems',
    count: () => 1,
    isWorth: () => !record().getFirstWin(),
  },
];

const keyOf = (type: number) => `${type}shareGameType${uin()}`;
/** How often an achievement was offered today. */
const shownToday = (type: number) => Number(LocalManager.getString(keyOf(type)) ?? 0);

/** The first match of a day forgets what was offered before. */
export function recordLocalDays(): void {
  if (record().getRecordLocalDays()) return;
  record().clearFirstWin();
  record().setRecordLocalDays();
  for (const { type } of achievements) LocalManager.removeString(keyOf(type));
  LocalManager.clearErrorShare(uin());
}

/** Finds out whether anything is offered on this device. Who is new is always asked, but not rewarded. */
export function localShowSharePanelSwitch(): void {
  const model = DataModelManager.getModel('ShareGameModel');
  const {
    TarvoShowSharePanelAPKSwitch: isInApp,
    TarvoShowSharePanelFBSwitch: isOnline,
    TarvoShowShareTipsAPKSwitch: paysInApp,
    TarvoShowShareTipsFBSwitch: paysOnline,
  } = offers();
  const isNew = DataModelManager.getModel('PersonalInfoModel').Score === 0;
  const [isOffered, pays] = host.isInstantGame()
    ? [isOnline, paysOnline]
    : [UITool.isAndroid() && isInApp, UITool.isAndroid() && paysInApp];
  model.isShowPanel = isNew || Boolean(isOffered);
  model.isShowTips = !isNew && Boolean(pays);
}

/** Chooses what the player has achieved in the match that he has won. */
export function setShowSharePanelType(): void {
  if (!game().isOnline) return;
  const table = offers();
  const found = achievements.find(
    ({ type, perDay, count, isWorth }) =>
      isWorth(count(), table) && shownToday(type) < Number(table[perDay] ?? 0),
  );
  if (!found) return;
  const model = DataModelManager.getModel('ShareGameModel');
  model.isShowSharePanelType = found.type;
  model.requestExpID = found.reward;
}

/** An achievement is on offer: it counts for today. */
export function setShareGamePanel(type: number): void {
  LocalManager.setString(keyOf(type), shownToday(type) + 1);
  record().setFirstWin();
}
