import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { host } from '@/core/util/host';
import { isVersion } from '@/core/util/Version';
import { environment } from '@/engine';

/** The chat's part of the common table. */
interface ChatSettings {
  worldChatLength: number;
  friendChatLength: number;
  minChatLevel: number;
  gotoLink: string;
}

/** What holds as long as the table says nothing. */
const usual: ChatSettings = {
  worldChatLength: 500,
  friendChatLength: 100,
  minChatLevel: 5,
  gotoLink: 'scenetype=2&detailtype=15;4',
};

export const chatSettings = (): ChatSettings => ({
  ...usual,
  ...CommonCfgModel.getCommonDataByKey<Partial<ChatSettings>>('MainChatCfg'),
});

/** What can be switched off, each with the names of its switch and of the versions that have it. */
const switches = {
  chat: ['isOpenChat', 'versionChat'],
  '2V2Send': ['isOpen2V2Send', 'version2V2Send'],
  friendSend: ['isOpenFriendSend', 'versionFriendSend'],
  friendChat: ['isOpenFriendChat', 'versionFriendChat'],
} as const;

export type ChatFeature = keyof typeof switches;

export function isChatFeatureOn(feature: ChatFeature): boolean {
  const isIos = environment.system === 'ios';
  const table = host.isInstantGame() ? 'MainChatCfg' : isIos ? 'MainChatCfgIOS' : 'MainChatCfgAndroid';
  const [isOpen, versions] = switches[feature];
  const settings = CommonCfgModel.getCommonDataByKey<Record<string, unknown>>(table);
  if (!settings?.[isOpen]) return false;
  const [lowest = '', highest = ''] = String(settings[versions]).split('-');
  return isVersion(lowest, highest);
}
