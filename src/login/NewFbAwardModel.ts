import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { textOf } from '@/text';

interface Award {
  isOpen?: number;
  GuestTip?: string;
  coins?: string;
}

/** The game's own text, which every language has: another one is the operator's. */
const USUAL_TIP = "Guest can't play with friends or get a bonus of 10,000 coins...";

const { NewFBLoginAward } = ConstDefine.LocalSavedData;

/**
 * What a guest gets for a login with Facebook. The lobby keeps the texts on the device, for the login screen of the
 * next run.
 */
export class NewFbAwardModel extends DataModelBase {
  showFbAward = true;
  GuestTip = USUAL_TIP;
  freeCoins = '10,000';

  /** What a guest goes without, in the player's language. */
  get guestText(): string {
    const { GuestTip, freeCoins } = this;
    if (GuestTip !== USUAL_TIP) return GuestTip;
    return textOf('LoginMainLabel.LoginMainLabel_Continue_FbAward', { coins: freeCoins });
  }

  SetAwardItem(): void {
    const award = CommonCfgModel.getCommonDataByKey<Award>('NewLoginFbAward') ?? null;
    LocalManager.setString(NewFBLoginAward, JSON.stringify(award));
  }

  getAwardData(): void {
    if (LocalManager.getString(NewFBLoginAward) === null) return;
    const award = LocalManager.getJson<Award>(NewFBLoginAward);
    this.showFbAward = award ? Boolean(award.isOpen) : true;
    this.GuestTip = award?.GuestTip ?? USUAL_TIP;
    this.freeCoins = award?.coins || '10,000';
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    NewFbAwardModel: NewFbAwardModel;
  }
}
DataModelManager.register('NewFbAwardModel', NewFbAwardModel);
