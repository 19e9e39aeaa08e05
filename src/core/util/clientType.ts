import { environment } from '@/engine';
import { ClientType } from '../const/PublicEnum';
import { host } from './host';

/** The kind of client that runs; absent in the Instant Games host on a desktop. */
export function GetClienType(): ClientType | undefined {
  const { system } = environment;
  if (host.isInstantGame()) {
    return { android: ClientType.FbAndroid, ios: ClientType.FbIos, other: undefined }[system];
  }
  return { android: ClientType.ApkAndroid, ios: ClientType.Ios, other: ClientType.All }[system];
}
