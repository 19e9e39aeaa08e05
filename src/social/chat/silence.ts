import { DataModelManager } from '@/core/model/DataModelManager';
import { timestampToTime } from '@/core/util/durations';
import { ServerTime } from '@/core/util/ServerTime';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import { textOf } from '@/text';
import { chatSettings } from './chatSettings';

/** Why the player must not write in the chat; empty when he may. */
export function silence(): string {
  const { minChatLevel } = chatSettings();
  const { Score } = DataModelManager.getModel('PersonalInfoModel');
  const level = PlayerLevelCfgModel.getPlayerShowData(Score)?.level ?? minChatLevel;
  if (level < minChatLevel) return textOf('MainChat.Chat_Low_Level', { num: minChatLevel });
  return muteNotice();
}

/** Until when the player is muted, in the lobby and at tables; empty when he is not. */
export function muteNotice(): string {
  const { isMuted, punishEndTime } = DataModelManager.getModel('MainChatModel');
  if (!isMuted || ServerTime.now() >= punishEndTime) return '';
  return textOf('AlertText.Play_Punish_In_Chat', { date: timestampToTime(punishEndTime / 1000) });
}
