import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { deployment } from '../const/deployment';
import { LocalKey, LocalManager } from '../storage/LocalManager';

/**
 * Carries out a tester's command typed into the chat, such as the access word, "-ClearDayCache". The result is
 * what to tell him; absent for an ordinary text, which is sent.
 */
export function CheckStringSaveLocalData(text: string): { tipStr: string } | undefined {
  const word = deployment.chatCommandWord;
  if (!word || !text.includes(word)) return undefined;
  MirvoFacade.getLogger().info('a chat text holds a command');
  const [access, command, value] = text.split('-');
  if (access !== word) return undefined;
  if (command === LocalKey.UzpjdqCctfllw) {
    LocalManager.setLocalData(LocalKey.UzpjdqCctfllw, value ?? '');
  } else if (command === LocalKey.ClearDayCache) {
    LocalManager.clearDayString();
  } else return undefined;
  return { tipStr: command };
}
