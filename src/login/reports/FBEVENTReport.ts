import { deployment } from '@/core/const/deployment';
import { DataModelManager } from '@/core/model/DataModelManager';
import { Version } from '@/core/util/Version';
import { isInApp } from '@/hosts/android/bridge';
import { OvraManager } from '@/hosts/android/OvraManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** What an event of the analytics tells of the game; sent in this order. */
export interface ExtraObj {
  is_abtest?: boolean;
  abtest_code?: number;
  is_new_player?: boolean;
  mode?: 'local' | 'online' | 'computer' | 'friends';
  game?: 'classic' | 'power';
  players?: number;
  /** The stake. */
  bet?: number;
}

/** Names of the screens. */
export const FirebaseScreenNames = {
  loginScene: 'login',
  lobbyScene: 'lobby',
  game_local_classic: 'game_local_classic',
  game_local_power: 'game_local_power',
  game_computer_classic: 'game_computer_classic',
  game_computer_power: 'game_computer_power',
  game_online_classic: 'game_online_classic',
  game_online_power: 'game_online_power',
  game_friends_classic: 'game_friends_classic',
  game_friends_power: 'game_friends_power',
} as const;

/** Events that may be wanted once in a run only, and whether they were sent so. */
const firstTimes = new Map<string, boolean>([
  ['custom_powertutorial_start', false],
  ['custom_powertutorial_collect', false],
  ['custom_powertutorial_completed', false],
  ['custom_powertutorial_icon_click', false],
]);

const ovra = () => OvraManager.getInstance();

/** The analytics of the Android application. Other hosts have none. */
export const FBEVENTReport = {
  IsAndroidEnv: isInApp,

  /** `onlyFirst`: the event counts once in a run. */
  EventReport(event: `custom_${string}`, onlyFirst?: { extraType: number } | null, extra?: ExtraObj): void {
    if (!isInApp() || (onlyFirst && !passesOnce(event, onlyFirst.extraType))) return;
    const parameters = describe(extra);
    MirvoFacade.getLogger().info(`${event} ${parameters}`);
    const isOffline = DataModelManager.getModel('SessionModel').isOffline;
    if (isOffline && MirvoFacade.getCore().isNetworkStateValid()) {
      FBEVENTReport.FirebaseSetUserProperty('Offline');
    }
    ovra().EventTracking(event, parameters);
  },

  /** Names the screen that the player sees. */
  FirebaseSetScreen(screen: string): void {
    if (isInApp()) ovra().SetScreenName(screen);
  },

  FirebaseSetUserProperty(property: string): void {
    if (isInApp()) ovra().SetUserProperty(property);
  },
};

function passesOnce(event: string, kind: number): boolean {
  if (kind !== 1 || firstTimes.get(event) !== false) return false;
  firstTimes.set(event, true);
  return true;
}

function describe(extra: ExtraObj = {}): string {
  const { is_abtest, is_new_player, mode, game, players, bet } = extra;
  return JSON.stringify({
    version: Version.Current.VersionName,
    channelid: Number(deployment.native_package_channel_id),
    is_abtest,
    abtest_code: is_abtest === undefined ? extra.abtest_code : 1,
    is_new_player,
    mode,
    game,
    players,
    bet,
  });
}
