import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import type { GameNode } from '@/engine';
import { reportEvent } from '@/login/reports/reportEvent';
import type { RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { captureCoins } from '@/protocol/captures';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';
import { rememberGame } from '../setup/enterMatch';
import { showLobby } from '../setup/SetupWindow';
import { UpdateCoin } from './UpdateCoin';

const windows = () => UIManager.getInstance();

/** A window in which a match for coins is set up. It takes the lobby's place until the player goes back. */
export abstract class StakeWindow extends UpdateCoin {
  _TagText!: GameNode;
  _KickPrice!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.initCoin();
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    windows().HideWindow(windowID.WindowID_MainChatPanel);
    super.ShowWindow(undefined, callback);
  }

  /** Every way out leads to the lobby. */
  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    DataModelManager.getModel('GuidanceModel').closeGuide();
    windows().HideWindow(windowID.WindowID_NewUserSelectPanel);
    showLobby();
    AdManager.getInstance().closeBannerAds();
  }

  override onDestroy(): void {
    AdManager.getInstance().closeBannerAds();
  }

  protected override showRoom(room: RoomRow): void {
    super.showRoom(room);
    const text = CommonCfgModel.getKickRewardTagText(room.id);
    this._TagText.active = text !== '';
    const label = this._TagText.findDeep('Text');
    if (label) setText(label, text);
    // What captures cost comes on top of the entry. That he has too few coins for that is told in the same place.
    this._KickPrice.active = text !== '' && this.isEnoughCoin();
    const { cost, reward } = captureCoins(room.minbean);
    const coins = { cost: FormatCoins2(cost), reward: FormatCoins2(reward) };
    setText(this._KickPrice, textOf('label_text.Game_Kick_Price', coins));
  }

  /** What the statistics are told of the game that is being set up. */
  protected get reported(): Parameters<typeof reportEvent>[1] {
    return { mode: 'online', players: this.gameModel.playerNum, bet: this.roomData?.minbean };
  }

  /** Starts with the coins checked. Who is given some first goes on by what he has chosen here. */
  _onBtnStartTouchEnd(): void {
    rememberGame();
    this.dealDifferClient(this.curWindowId, () => this.startIfAllowed());
  }

  protected startIfAllowed(): void {
    if (!this.roomData) toast(textOf('AlertText.Common__Online_Matching_Failed'));
    else if (!this.isShowRecommend(() => this.onGameStart())) this.onGameStart();
  }

  /** The window stays open: it is there when the room cannot be entered. */
  protected onGameStart(): void {
    const { gameType, playerNum } = this.gameModel;
    storePattern(gameType, playerNum);
    DataModelManager.getModel('GuidanceModel').closeGuide();
    reportEvent('custom_login_choose_mode_start', this.reported);
    reportEvent('custom_choose_online_start', this.reported);
    if (this.roomData) RoomManager.enter(this.roomData);
  }

  _onBtnJianTouchEnd(): boolean {
    this.minusCoin();
    return false;
  }

  _onBtnJiaTouchEnd(): boolean {
    this.addCoin();
    return false;
  }

  _onBtnReturnTouchEnd(): void {
    this.close();
  }
}

const { OnlinePattern } = ConstDefine.LocalSavedData;

/** Notes which online game was chosen last. */
export function storePattern(gameType: number, playerNum: number): void {
  LocalManager.setString(OnlinePattern, `${gameType},${playerNum}`);
}

/** The online game that was chosen last on this device. After local games it may have been noted for three, five or six. */
export function storedPattern(): { gameType: number; playerNum: number } | undefined {
  const [gameType = 0, playerNum = 0] = (LocalManager.getString(OnlinePattern) ?? '').split(',').map(Number);
  const { PLAYER_TWO, PLAYER_FOUR } = ConstDefine;
  if (!gameType && !playerNum) return undefined;
  return { gameType, playerNum: playerNum === PLAYER_FOUR ? PLAYER_FOUR : PLAYER_TWO };
}
