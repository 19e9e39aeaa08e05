import { maskSecrets } from '@/records/secrets';
import { mirvo } from '../head/mirvo';

/** The value of a JSON text, line feeds or not; nothing, and a log line, when it has none. */
export function QvSafeParseJson<Value = unknown>(text: string): Value | undefined {
  try {
    return JSON.parse(text.replaceAll('\n', ''));
  } catch {
    mirvo.logger.error(`fail to parse json str: ${maskSecrets(text)}`);
    return undefined;
  }
}

/** The same for an answer that wraps its JSON object, as in `callback({...})`. */
export function QvSafeParseJsonp<Value = unknown>(text: string | undefined): Value | undefined {
  if (!text) {
    mirvo.logger.error('json rsp is undefined!');
    return undefined;
  }
  const object = /\{.*\}/.exec(text)?.[0];
  if (object === undefined) {
    mirvo.logger.error(`fail to find json rsp: ${maskSecrets(text)}`);
    return undefined;
  }
  return QvSafeParseJson(object);
}
