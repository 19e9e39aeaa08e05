import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';
import { environment } from '@/engine';
import { OvraManager } from '@/hosts/android/OvraManager';

/** Who is not shown advertisements: parts of the names of versions and models. An empty part bars nobody. */
export interface DeviceFilter {
  /** Versions of the device's system, by a key of their own. */
  modelVersion?: Readonly<Record<string, string>>;
  /** Models that are barred with the version of the same key; without any, all are. */
  model?: Readonly<Record<string, readonly string[]>>;
  gameVersion?: readonly string[];
}

export function isAllowed({ modelVersion = {}, model = {}, gameVersion = [] }: DeviceFilter): boolean {
  const device = thisDevice();
  const isBarred = Object.entries(modelVersion).some(([key, version]) => {
    if (!names([version], device.version)) return false;
    const models = model[key] ?? [];
    return models.length === 0 || names(models, device.model);
  });
  return !isBarred && !names(gameVersion, Version.Current.VersionName);
}

const names = (parts: readonly string[], text: string) =>
  parts.some((part) => part !== '' && text.includes(part));

/** The version of its system, and its model. */
function thisDevice(): { version: string; model: string } {
  if (!host.isInstantGame()) {
    const ovra = OvraManager.getInstance();
    return { version: ovra.GetAndroidVersion() ?? '', model: ovra.GetDeviceModel() ?? '' };
  }
  const [, version = ''] = /(?:Android|OS) ([\d._]+)/.exec(environment.userAgent) ?? [];
  return { version: version.replaceAll('_', '.'), model: environment.system };
}
