import { plainLine } from '@/base/names';
import { BuyGiftSendSign, CHATSVR_MSG_TYPE, ChatMessageLinkSymbol } from '@/protocol/lobby/chat';

/**
 * What others get of a message: texts on one line, and of all else only what its sender has. Empty when there is nothing
 * to pass on.
 */
export function sayable(type: number, content: string, owns: (good: number) => boolean): string {
  const parts = content.split(ChatMessageLinkSymbol);
  const [id = Number.NaN, place] = parts.map(Number);
  switch (type) {
    case CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_EMOJI:
      return Number.isInteger(id) ? String(id) : '';
    case CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_DYNAMICS_EMOJI: {
      const numbers = place === undefined ? [id] : [id, place];
      return numbers.every(Number.isInteger) && owns(id) ? numbers.join(ChatMessageLinkSymbol) : '';
    }
    case CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_GIFT: {
      // One at a time, whatever the sender says; what it costs him is seen when he pays.
      const source = parts[2] === BuyGiftSendSign ? BuyGiftSendSign : Number(parts[2]);
      return [id, 1, source].join(ChatMessageLinkSymbol);
    }
    default: {
      const line = plainLine(content);
      return line.trim() && line;
    }
  }
}
