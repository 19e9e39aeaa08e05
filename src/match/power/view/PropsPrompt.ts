import { itemKind } from '@/core/const/itemKinds';
import { DataModelManager } from '@/core/model/DataModelManager';
import { type Animation, Component, type GameNode, registerComponent, type Sprite } from '@/engine';

/** The item in use: it rides on the token that moves with a doubled or a chosen roll. */
export class PropsPrompt extends Component {
  icon!: Sprite;
  show!: Animation;

  private readonly roster = DataModelManager.getModel('PlayerInfoModel');
  private readonly game = DataModelManager.getModel('GameInfoModel');

  /** Rides on a token, if the item is one that moves it. */
  ShowPropsIcon(token: GameNode, itemId: number): void {
    if (!this.game.isPropsGame()) return;
    const item = itemKind(itemId);
    if (item?.roll) {
      this.icon.frame = item.picture;
      token.addChild(this.node);
      this.node.setPosition(0, 0);
      this.node.active = true;
      this.show.play();
    }
    this.roster.PropsEventNum = -1;
  }

  HidePropsIcon(): void {
    if (!this.game.isPropsGame()) return;
    this.node.active = false;
    this.show.stop();
    this.roster.UsedPropsItemID = -1;
    this.roster.PropsEventNum = -1;
  }
}

registerComponent('PropsPrompt', PropsPrompt);
