import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { host } from '@/core/util/host';

/** Whether an icon of the lobby is switched on for this host. */
export function isShowEntryByKey(name: 'isShowSpinAd' | 'isShowNewGift'): boolean {
  const icons = host.isInstantGame() ? 'ShowFBIconType' : 'ShowIconType';
  return CommonCfgModel.getCommonDataByKey<Record<string, unknown>>(icons)?.[name] === true;
}
