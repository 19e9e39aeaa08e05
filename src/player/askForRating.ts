import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { deployment } from '@/core/const/deployment';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { moderator } from '@/core/ui/moderator';
import { host } from '@/core/util/host';

/** Asks a player who has just won something. `occasion` is a value of `GoogleEvaluationTypes`. */
export function askAfterPrize(occasion: number): void {
  if (DataModelManager.getModel('ShowAssessModel').isCanShowGooglePlay() && isShowRateUs())
    moderator.open('sequel', { id: windowID.WindowID_AssessPanel, args: occasion });
}

type ChannelSwitches = Record<string, [store: string, on: boolean]>;

/** Whether players of this channel are asked to rate the game. */
export function isShowRateUs(): boolean {
  const channels = CommonCfgModel.getCommonDataByKey<{
    instantGame?: ChannelSwitches;
    nativePackage?: ChannelSwitches;
  }>('ChannelRateCfg');
  const channel = host.isInstantGame()
    ? channels?.instantGame?.[deployment.instent_game_channel_id]
    : channels?.nativePackage?.[deployment.native_package_channel_id];
  return channel?.[1] ?? false;
}
