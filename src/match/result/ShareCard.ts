import { DataModelManager } from '@/core/model/DataModelManager';
import { getSliptText } from '@/core/util/names';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { Component, type Label, type Sprite } from '@/engine';

/** The picture of a winner that he can send to his friends. It is seen only on that picture. */
export class ShareCard extends Component {
  // The parts of the prefab
  nickName!: Label;
  WinnerHead!: Sprite;

  /** Shows this player. */
  fill(): void {
    const { NickName, Profile } = DataModelManager.getModel('PersonalInfoModel');
    this.nickName.text = getSliptText(NickName);
    HeadAtlasModel.setPlayerHead(this.WinnerHead, Profile);
  }
}
