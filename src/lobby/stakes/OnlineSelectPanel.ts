import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { moderator } from '@/core/ui/moderator';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { RoomCfgModel } from '@/match/online/RoomCfgModel';
import { Goods } from '@/protocol/goods';
import { textOf } from '@/text';
import { OnlineSetup } from './OnlineSetup';
import { storedPattern, storePattern } from './StakeWindow';

/** The grand prix has rooms of its own kind, which are not set up here. */
const LAST_USUAL_TYPE = 100;
/** How often a player is told what his item cards are for. */
const CARD_HINTS = 3;

/** Sets up an online match of the mode that the player has come for. */
export class OnlineSelectPanel extends OnlineSetup {
  _TitleLabel1!: GameNode;
  _BtnCardInfo!: GameNode;
  _Cardlab!: GameNode;
  _CardQiPao!: GameNode;

  override mutualList = [windowID.WindowID_MiniMapPanel];

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.initCardInfo, MessageIDS.MsgID_UpdateBackpackItemList);
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    const { gameModel } = this;
    if ((RoomCfgModel.getRoomData(gameModel.sceneId)?.GameType ?? 0) > LAST_USUAL_TYPE) {
      gameModel.chooseMode(gameModel.gameType);
      this.close();
      return;
    }
    super.ShowWindow(args, callback);
    const stored = storedPattern();
    this.choose({ players: stored?.playerNum ?? 2 });
    if (!stored) storePattern(gameModel.gameType, gameModel.playerNum);
    const title = this.isPower ? 'Scene_local_ChooseMode_Props' : 'Scene_local_ChooseMode_Classic';
    setText(this._TitleLabel1, textOf(`label_text.${title}`));
    this.showPlayers();
    this.showGift();
    this.updateBeanInfo(true);
    // What the lobby has pointed at lies behind this window.
    DataModelManager.getModel('GuidanceModel').closeGuide();
    this.takeLobbysPlace();
    this.checkItemCardUI();
    this.initCardInfo();
  }

  /** Item cards pay for items during a match. */
  private checkItemCardUI(): void {
    this._BtnCardInfo.active = this.isPower;
    const hints = LocalManager.getOnlineSelectPanelCardQiPao();
    this._CardQiPao.active = false;
    if (!this.isPower) return;
    if (hints < CARD_HINTS) moderator.show(this._CardQiPao, this._BtnCardInfo);
    LocalManager.setOnlineSelectPanelCardQiPao(hints + 1);
  }

  private initCardInfo(): void {
    const cards = DataModelManager.getModel('BackpackDataModel').getItem(Goods.itemCards);
    setText(this._Cardlab, String(cards?.num ?? 0));
  }

  _onBtnCardInfoTouchEnd(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_MysteryShopPanel);
  }
}
registerComponent('OnlineSelectPanel', OnlineSelectPanel);
