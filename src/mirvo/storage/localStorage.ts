import { mirvo } from '../head/mirvo';
import { platform } from '../platform';

function safely<Result>(operation: string, key: string, work: () => Result): Result | undefined {
  try {
    return work();
  } catch {
    mirvo.logger.error(`SafeLocalStorage ${operation} failed, key : ${key}`);
  }
}

/** The local store for callers that can do nothing about its faults: they are logged and read as absent. */
export const SafeLocalStorage = {
  getItem: (key: string): string | undefined =>
    safely('getItem', key, () => platform.storage.getItem(key)) ?? undefined,
  setItem: (key: string, text: string): void =>
    safely('setItem', key, () => platform.storage.setItem(key, text)),
  removeItem: (key: string): void => safely('removeItem', key, () => platform.storage.removeItem(key)),
};

export const getLocalStorage = () => SafeLocalStorage;
