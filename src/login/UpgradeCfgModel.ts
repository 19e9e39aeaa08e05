import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { ConstDefine } from '@/core/const/ConstDefine';
import { deployment } from '@/core/const/deployment';
import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';
import { isInApp } from '@/hosts/android/bridge';
import { OvraManager } from '@/hosts/android/OvraManager';
import { NET_TYPE } from '@/mirvo/const/links';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

interface OlderThan {
  minVersion: string;
  body: string;
}

/** Who is asked to update, and how firmly. */
export interface UpgradeRow {
  id: string;
  platform: 'Android' | 'IOS';
  account: 'Guest' | 'Google' | 'Fb';
  /** Only packages of this channel; 0 or absent for all. */
  channelId?: number;
  /** 1: the row counts. */
  open: number;
  /** Users, and last digits of users, joined by ";". The digits decide alone where they are given. */
  fulluin?: string;
  lastuin?: string;
  /** Versions joined by ";". */
  specifyUpgrade: { version: string; body: string };
  forceAllUpgrade: OlderThan;
  forceWifiUpgrade: OlderThan;
  promotUpgrade: OlderThan;
}

/** The text to show, and whether the player may go on without the update. */
interface Prompt {
  body: string;
  isForced: boolean;
}

let rows: UpgradeRow[] = [];

/** Asks players to update an installed application. A page is always the newest. */
export const UpgradeCfgModel = {
  /** The rules are on the servers only. */
  loadConfig(): void {
    if (host.isInstantGame()) return;
    rows = CustomConfigLoader.getConfigByKey<UpgradeRow[]>(ConstDefine.ConfigsType.UpgradeCfg.id) ?? [];
  },

  /** Shows the first prompt that is meant for this player, if there is one. */
  checkVersion(): void {
    if (rows.length === 0) return;
    const { uin } = MirvoFacade.getCore().playerInfo;
    MirvoFacade.getLogger().info(`checkVersion uin = ${uin}`);
    for (const row of rows) {
      const prompt = isMeant(row, String(uin)) && row.open === 1 ? promptOf(row) : undefined;
      if (!prompt) continue;
      MirvoFacade.getLogger().info(`update rule ${row.id}`);
      show(prompt);
      return;
    }
  },
};

const listed = (list: string, item: string) => list.split(';').includes(item);

function isMeant(row: UpgradeRow, uin: string): boolean {
  const { fulluin, lastuin, platform, account, channelId = 0 } = row;
  const isUser = lastuin ? listed(lastuin, uin.slice(-1)) : !fulluin || listed(fulluin, uin);
  const login = DataModelManager.getModel('SessionModel').userLoginType;
  const ownAccount =
    login === LoginType.GuestLogin ? 'Guest' : login === LoginType.GoogleLogin ? 'Google' : 'Fb';
  if (!isUser || account !== ownAccount || platform !== (isInApp() ? 'Android' : 'IOS')) return false;
  return !isInApp() || channelId <= 0 || channelId === Number(deployment.native_package_channel_id);
}

function promptOf(row: UpgradeRow): Prompt | undefined {
  const running = Version.Current;
  const isOlder = ({ minVersion }: OlderThan) => running.CompareTo(new Version(minVersion)) < 0;
  const { specifyUpgrade, forceAllUpgrade, forceWifiUpgrade, promotUpgrade } = row;
  if (specifyUpgrade.version && listed(specifyUpgrade.version, running.VersionName)) {
    return { body: specifyUpgrade.body, isForced: true };
  }
  if (isOlder(forceAllUpgrade)) return { body: forceAllUpgrade.body, isForced: true };
  if (isOlder(forceWifiUpgrade)) {
    return {
      body: forceWifiUpgrade.body,
      isForced: MirvoFacade.getCore().getNetworkState() === NET_TYPE.wifi,
    };
  }
  return isOlder(promotUpgrade) ? { body: promotUpgrade.body, isForced: false } : undefined;
}

function show({ body, isForced }: Prompt): void {
  const ovra = OvraManager.getInstance();
  const alert = {
    mainText: body,
    confirmText: textOf('AlertText.Button_Common_Upgrade'),
    cancelText: textOf(
      isForced ? 'AlertText.Button_Common_ExitUpgrade' : 'AlertText.Button_Common_NoUpgrade',
    ),
    confirmCallback: () => host.update(),
    cancelCallback: isForced ? () => ovra.onExitGame() : undefined,
  };
  UIManager.getInstance().ask(alert);
}
