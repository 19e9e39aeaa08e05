/*
 * Puts the names held by PreloadGameResModel on the background and on the board's frame. It does
 * so once on load, and again whenever a new theme has been fetched: the message leads to the goods
 * table, then to the loader, whose callback runs the same drawing method.
 */
import { ConstDefine } from '@/core/const/ConstDefine';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { THEME_DEFAULT_SKIN_ID } from '@/core/session/PersonalInfoModel';
import { setFrame } from '@/core/ui/setFrame';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { FullPicture } from '@/ui';

/** Shows the background that the player has put on, and the frame around the board that goes with it. */
export class ThemeView extends BoundComponent {
  _Background!: GameNode;
  _CheckerboardFrame!: GameNode;

  private readonly backpack = DataModelManager.getModel('BackpackDataModel');
  private readonly pictures = DataModelManager.getModel('PreloadGameResModel');

  override onLoad(): void {
    MessageCenter.addListen(this, this.onUseSkin, MessageIDS.MsgID_UseSkin);
    this.initBackground();
  }

  private initBackground(): void {
    const { backgroundName, boardFrame, christmasFrame } = this.pictures;
    const background = this._Background.getComponent(FullPicture);
    // Without a name the picture that the prefab has set stays.
    if (background && backgroundName) background.picture = backgroundName;
    // Only the boards for four are square.
    const isSquare = DataModelManager.getModel('GameInfoModel').playerMaxCount === ConstDefine.PLAYER_FOUR;
    const frame = this._CheckerboardFrame;
    frame.active = isSquare && boardFrame !== '';
    // Leaving here keeps an empty name from becoming the path "background/".
    if (!frame.active) return;
    setFrame(frame, `background/${boardFrame}`);
    frame.y = christmasFrame.posY;
    frame.height = christmasFrame.height;
  }

  /** Dice and speech bubbles are skins, too; they change nothing here. */
  private onUseSkin([skinId]: PayloadOf<'UseSkin'>): void {
    const goods = DataModelManager.getModel('GoodsModel');
    // An id of 0 looks up the default theme.
    const skin = goods.getGoodsStyle(GoodsCfgId.Skin, skinId || THEME_DEFAULT_SKIN_ID);
    if (!skin) MirvoFacade.getLogger().info(`onUseSkin there is no skin ${skinId}`);
    // A skin that was not found ends here as well: Number(undefined) is NaN, which differs from
    // every goods type.
    if (Number(skin?.type) !== ConstDefine.goodsType.Theme) return;
    this.backpack.themeSkinId = skinId;
    // Loading takes time, and the scene may be gone when it ends, hence the question for `isValid`
    // before nodes are touched.
    this.pictures.loadBackGround(skin?.animationName ?? '', () => this.isValid && this.initBackground());
  }
}

registerComponent('ThemeView', ThemeView);
