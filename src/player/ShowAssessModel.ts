import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import { ownLevel } from './ownLevel';

interface Switches {
  TarvoIsOpenSwitch: boolean;
  /** How often a player is asked on one device. */
  TarvoIsOpenTiems: number;
  TarvoLevelSwitch: boolean;
  TarvoStreakSwitch: boolean;
  /** The levels that are a reason to ask. */
  TarvoIsLevelTypeSwitch: number[];
  TarvoGoToGoolePlayAPKSwitch: boolean;
  TarvoGoToGoolePlayFBSwitch: boolean;
}

const switches = () => CommonCfgModel.getCommonDataByKey<Partial<Switches>>('TarvoGoToGoolePlaySwitch') ?? {};

/** Knows when players may be asked to rate the game. */
export class ShowAssessModel extends DataModelBase {
  /** The question waits for the end of the level-up window. */
  showAssessSwitch = false;

  /** Wins in a row are a reason to ask. */
  get streakSwitch(): boolean {
    return switches().TarvoStreakSwitch === true;
  }

  /** Whether there is a store to rate the game in, and a player who can go there. */
  ShowGoolePlay(): boolean {
    return DataModelManager.getModel('SessionModel').isOnline && host.hasStore();
  }

  initAssessSwitchByPlatform(): boolean {
    if (host.isInstantGame()) return switches().TarvoGoToGoolePlayFBSwitch === true;
    return !UITool.isAndroid() || switches().TarvoGoToGoolePlayAPKSwitch === true;
  }

  isCanShowGooglePlay(): boolean {
    const { TarvoIsOpenSwitch, TarvoIsOpenTiems = 0 } = switches();
    const asked = LocalManager.getLocalShowGoolePlaySwitch(
      DataModelManager.getModel('SessionModel').userUin ?? 0,
    );
    const mayAsk = TarvoIsOpenSwitch === true && (asked === 0 || asked < TarvoIsOpenTiems);
    return mayAsk && this.ShowGoolePlay() && this.initAssessSwitchByPlatform();
  }

  /** Whether the player's level is a reason to ask, however often he was asked. */
  isCanShowGoolePlayByLevel(): boolean {
    const { TarvoIsOpenSwitch, TarvoLevelSwitch, TarvoIsLevelTypeSwitch = [] } = switches();
    const isReason = TarvoIsOpenSwitch && TarvoLevelSwitch && TarvoIsLevelTypeSwitch.includes(ownLevel());
    return isReason === true && this.ShowGoolePlay() && this.initAssessSwitchByPlatform();
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    ShowAssessModel: ShowAssessModel;
  }
}
DataModelManager.register('ShowAssessModel', ShowAssessModel);
