import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { type Animation, Component, type GameNode, registerComponent, type Sprite } from '@/engine';

const { DoubleCastData, ControlCastData } = ConstDefine.PropsType;

/** The item in use: it rides on the token that moves with a doubled or a chosen roll. */
export class PropsPrompt extends Component {
  /** Pictures of the doubled and the chosen roll. */
  PropsSprite: readonly string[] = [];
  icon!: Sprite;
  show!: Animation;

  private readonly roster = DataModelManager.getModel('PlayerInfoModel');
  private readonly game = DataModelManager.getModel('GameInfoModel');

  /** Rides on a token, if the item is one that moves it. */
  ShowPropsIcon(token: GameNode, itemId: number): void {
    if (!this.game.isPropsGame()) return;
    if (itemId === DoubleCastData || itemId === ControlCastData) {
      this.icon.frame = this.PropsSprite[itemId - DoubleCastData] ?? '';
      token.addChild(this.node);
      this.node.setPosition(0, 0);
      this.node.active = true;
      this.show.play();
    }
    this.roster.PropsEventNum = -1;
    this.roster.ControlNum = -1;
  }

  HidePropsIcon(): void {
    if (!this.game.isPropsGame()) return;
    this.node.active = false;
    this.show.stop();
    this.roster.UsedPropsItemID = -1;
    this.roster.PropsEventNum = -1;
    this.roster.ControlNum = -1;
  }
}

registerComponent('PropsPrompt', PropsPrompt);
