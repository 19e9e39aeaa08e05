import { platform } from '../platform';
import type { QvFileSystem } from './QvFileSystem';
import { QvIndexedDBFileSystem } from './QvIndexedDBFileSystem';
import { QvLocalStorageFileSystem } from './QvLocalStorageFileSystem';
import { QvNativeFileSystem } from './QvNativeFileSystem';
import { QvPelmMinaFileSystem } from './QvPelmMinaFileSystem';

let chosen: QvFileSystem | undefined;

/** The framework's files; the first call chooses the best store of the host for the whole run. */
export function getFileSystem(): QvFileSystem {
  chosen ??= choose();
  return chosen;
}

function choose(): QvFileSystem {
  if (platform.nativeFiles) return new QvNativeFileSystem(platform.nativeFiles);
  if (platform.miniGame) return new QvPelmMinaFileSystem(platform.miniGame.files);
  if ('indexedDB' in globalThis) return new QvIndexedDBFileSystem();
  return new QvLocalStorageFileSystem();
}
