import { CHATSVR_CHANNEL_TYPE, CHATSVR_MSG_TYPE, CReqSendChatMsg } from '@/protocol/lobby/chat';
import type { Servers } from '../../server/Servers';

/** Has players be no newcomers any more: these may not speak to all. */
export function letSpeak({ accounts }: Servers, ...uins: number[]): void {
  for (const uin of uins)
    accounts.change([uin], (account) => {
      account.experience = 50;
    });
}

/** Something said to everybody in the lobby. */
export function worldLine(MessageContent: string): InstanceType<typeof CReqSendChatMsg> {
  const ChannelType = CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_WORLD;
  const MessageType = CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_TEXT;
  return new CReqSendChatMsg().fill({ Message: { ChannelType, MessageType, MessageContent } });
}
