import type { MailEntry } from '@/player/MailModel';
import { MailReason } from '@/protocol/platform/postSvr';
import { textOf } from '@/text';

const reasons: readonly string[] = Object.values(MailReason);

/** What a mail says: the game's own are in the player's language, all others as the operators wrote them. */
export function wordsOf({ content }: MailEntry): { title: string; text: string } {
  const { reason, mailTitle, mailBody } = content;
  if (!reasons.includes(reason)) return { title: mailTitle, text: mailBody };
  return { title: textOf(`Mail.${reason}_Title`), text: textOf(`Mail.${reason}_Text`) };
}
