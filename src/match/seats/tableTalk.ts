import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';

/** What a player says or shows at the table. */
export interface TableTalk {
  localSeatId: number;
  TalkType: number;
  /** Number of the emoji. */
  TalkID: number;
  Msg: string;
  /** "Response" when the server has passed it on. */
  msgType?: string;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    NotifyChat: TableTalk;
    PlayEmojiAnim: [emoji: number, key: number | string];
    MsgID_GameShowDynamicEmoji: [emoji: number, seat: number, message: string];
  }
}

/** Typed texts, emoji, phrases, emoji of a pack: the numbers of the table protocol. */
export const TalkType = { text: 1, emoji: 2, phrase: 3, packEmoji: 9 };

/** Stands in front of a typed text on its way over the server. */
export const FILLER = '0'.repeat(11);

/** Has a seat say or show something. */
export function tell({ localSeatId, TalkType: kind, TalkID, Msg, msgType }: TableTalk): void {
  const say = (text: string) => MessageCenter.sendMessage(MessageIDS.MsgID_ShowChatText, [localSeatId, text]);
  if (kind === TalkType.phrase) say(Msg);
  else if (kind === TalkType.text) say(msgType === 'Response' ? Msg.slice(FILLER.length) : Msg);
  else if (kind === TalkType.emoji) {
    MessageCenter.sendMessage(MessageIDS.MsgID_PlayEmojiAnim, [TalkID, localSeatId], false);
  } else if (kind === TalkType.packEmoji) {
    MessageCenter.sendMessage(MessageIDS.MsgID_GameShowDynamicEmoji, [TalkID, localSeatId, Msg]);
  }
}
