import { ConstDefine } from '@/core/const/ConstDefine';
import type { BoardName } from '@/core/const/gameModes';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import {
  application,
  BoundComponent,
  EdgeAlign,
  type GameNode,
  instantiate,
  type Prefab,
  registerComponent,
  Sprite,
} from '@/engine';
import { FBEVENTReport } from '@/login/reports/FBEVENTReport';
import { reportEvent } from '@/login/reports/reportEvent';
import { ownCoins } from '@/player/ownCoins';
import { AdManager } from '@/rewards/AdManager';
import { onChatSwitch } from '@/social/chat/onChatSwitch';
import { towardsHouse } from '../board/boardPlan';
import type { GameCtrl } from '../ctrl/GameCtrl';
import { GameCtrlFactory } from '../ctrl/GameCtrlFactory';
import type { GameInfoModel } from '../state/GameInfoModel';
import { kindOfMatch } from '../state/matchKind';
import { colourIndex } from '../state/seatColour';
import { phoneBars } from './phoneBars';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    ShowStartPoint: number;
    /** Colour index of seat 0 while friends wait for each other. */
    InitFriendRoomPlayer: number;
    /** Table chat was switched on or off. */
    UpdateChatBtnOpacity: undefined;
    /** The bar of items comes, or goes. */
    SetPropsItemInfo: [isShown: boolean];
  }
}

const FAINT = 76.5;

/**
 * Everything around the players: the board's picture with the marks of the seats, and the bars with the buttons. It is
 * there before the rest of the match, and owns its rules.
 */
export class CheckboardPanel extends BoundComponent {
  /** By board, the hollows and the stars of all seats. */
  startPointPrefab!: Record<BoardName, Prefab>;
  planePointPrefab!: Record<BoardName, Prefab>;

  /** The board's picture and the marks of the seats on it. */
  _Table!: GameNode;
  _checkerboard!: GameNode;
  /** The board's thickness and shadow, which do not turn. */
  _boardBase!: GameNode;
  _Top!: GameNode;
  _Bottom!: GameNode;
  _CoinInfoBtn!: GameNode;
  _Coinlab!: GameNode;
  _DiamondBtn!: GameNode;
  _Diamondlab!: GameNode;
  _removeBtn!: GameNode;
  _restartNode!: GameNode;
  _ChatBg!: GameNode;
  _EmojiChatBg!: GameNode;

  /** The rules of the match; absent for a kind of match that cannot be played. */
  gameCtrl: GameCtrl | null = null;

  private readonly gameModel = DataModelManager.getModel('GameInfoModel');
  private readonly playerModel = DataModelManager.getModel('PlayerInfoModel');
  private gameCtrlFactory?: GameCtrlFactory;
  private startPoint!: GameNode;
  private planePoint!: GameNode;

  override onLoad(): void {
    application.on('resize', this.fitScreen, this);
    this.fitScreen();
    this.initGameCtrl();
    this.initCheckboard();
    this.initCheckboardPoint(this.gameCtrl?.getColorIndex() ?? -1);
    MessageCenter.addListen(this, this.initCheckboardPoint, MessageIDS.MsgID_UpdatePlayerView);
    MessageCenter.addListen(
      this,
      (colour) => this.initCheckboardPoint(colour - 1),
      MessageIDS.MsgID_InitFriendRoomPlayer,
    );
    MessageCenter.addListen(this, this.onHideStartPoint, MessageIDS.MsgID_HideStartPoint);
    MessageCenter.addListen(this, this.onShowStartPoint, MessageIDS.MsgID_ShowStartPoint);
    MessageCenter.addListen(this, this.showBalances, MessageIDS.MsgID_UpdatePlayerCoin);
    MessageCenter.addListen(this, this.showBalances, MessageIDS.MsgID_UpdateBackpackItemList);
    MessageCenter.addListen(this, this.showBalances, MessageIDS.MsgID_NetworkReconnectSucc);
    MessageCenter.addListen(this, this.showChat, MessageIDS.MsgID_UpdateChatBtnOpacity);
    if (this.gameModel.isOnlineGame()) {
      MessageCenter.addListen(this, this.initRestartBtn, MessageIDS.MsgID_InitRestartBtn);
    }
  }

  override onDestroy(): void {
    this.gameCtrl?.delMessage();
    this.gameModel.gameCtrl = undefined;
    AdManager.getInstance().closeBannerAds();
  }

  /** Keeps the bars clear of what a tall phone draws over the game. */
  private fitScreen(): void {
    const top = this._Top.getComponent(EdgeAlign);
    const bottom = this._Bottom.getComponent(EdgeAlign);
    if (top) top.top = phoneBars.top();
    if (bottom) bottom.bottom = phoneBars.bottom();
  }

  // The rules

  /** Makes the rules of the game type that is set now. */
  initGameCtrl(): void {
    const { gameModel } = this;
    this.gameCtrl?.delMessage();
    this.gameCtrlFactory ??= new GameCtrlFactory(this.node);
    if (gameModel.mode.screen) FBEVENTReport.FirebaseSetScreen(gameModel.mode.screen);
    this.gameCtrl = this.gameCtrlFactory.createCtrl(gameModel.gameType);
    gameModel.gameCtrl = this.gameCtrl ?? undefined;
    const isOnline = gameModel.isOnlineGame();
    this._CoinInfoBtn.active = isOnline;
    this._DiamondBtn.active = isOnline;
    this.showBalances();
  }

  _onBtnCloseTouchEnd(): void {
    if (this.gameCtrl) this.gameCtrl.onExitGame();
    else this.playerModel.ExitGame();
  }

  // The board

  private initCheckboard(): void {
    const { gameModel } = this;
    const board = gameModel.mode.board;
    showPicture(this._checkerboard, `checkboard/${gameModel.checkboardName}`);
    showPicture(this._boardBase, `checkboard/${gameModel.checkboardName}_base`);
    this._boardBase.position = towardsHouse(board, 0, 0);
    this.turnBoard();
    const marks = [this.planePointPrefab[board], this.startPointPrefab[board]].map(instantiate);
    [this.planePoint, this.startPoint] = marks as [GameNode, GameNode];
    for (const node of marks) this._Table.addChild(node);
  }

  /** Turns the board's picture for the player; gives the degrees. */
  turnBoard(): number {
    const { gameModel, _checkerboard } = this;
    const degrees = boardTurn(gameModel);
    _checkerboard.rotation = degrees;
    _checkerboard.position = gameModel.getCheckerboardRotationPos(degrees);
    return degrees;
  }

  /** Gives the marks of the seats their colours. */
  initCheckboardPoint(first: number): void {
    const { playerMaxCount, grooveUrl } = this.gameModel;
    for (let seat = 0; seat < playerMaxCount; seat++) {
      const colour = colourIndex(seat, first);
      const star = this.planePoint.getChildByName(`player${seat}`);
      setFrame(star, `match/img_chessboard_star_${ConstDefine.PlayerColor[colour]}_playing`);
      for (const hollow of this.startPoint.children[seat]?.children ?? []) {
        setFrame(hollow, `match/${grooveUrl[colour]}`);
      }
      this.showStartPoint(seat, true);
    }
  }

  private onHideStartPoint(seat: number): void {
    this.showStartPoint(seat, false);
  }
  private onShowStartPoint(seat: number): void {
    this.showStartPoint(seat, true);
  }
  private showStartPoint(seat: number, isShown: boolean): void {
    const hollows = this.startPoint.children[seat];
    if (hollows) hollows.active = isShown;
  }

  // Windows

  /** Chooses the player who is to leave. */
  _onRemoveBtnTouchEnd(): void {
    const windows = UIManager.getInstance();
    if (windows.GetWindow(windowID.WindowID_LeavePanel)) {
      windows.HideWindow(windowID.WindowID_LeavePanel);
      return;
    }
    this.reportRemoval();
    windows.ShowWindow(windowID.WindowID_LeavePanel, [this.gameModel, this.playerModel]);
  }

  private reportRemoval(): void {
    const players = this.gameModel.playerNum;
    reportEvent('custom_local_remove_click', { mode: 'local', ...kindOfMatch(), players });
  }

  private initRestartBtn(): void {
    // The back key leaves the match, not the button.
    UIManager.getInstance().ShowWindow(
      windowID.WindowID_RestartBtn,
      this._restartNode,
      null,
      undefined,
      false,
    );
    if (this.gameModel.isOnlinePropsGame()) {
      MessageCenter.sendMessage(MessageIDS.MsgID_SetPropsItemInfo, [false]);
    }
  }

  // Online matches

  /** Lets the players talk. */
  createChatPanel(): void {
    this._ChatBg.active = this._EmojiChatBg.active = true;
    this.showChat();
  }

  /** Who has switched the chat off sees its buttons faintly. */
  private showChat(): void {
    this._ChatBg.opacity = this._EmojiChatBg.opacity = this.gameModel.isOpenChat ? 255 : FAINT;
  }

  _onChatBgTouchEnd(): void {
    this.openChat(ConstDefine.ChatType.Word);
  }
  _onEmojiChatBgTouchEnd(): void {
    this.openChat(ConstDefine.ChatType.Emoji);
  }

  /** Opens the chat on one of its tabs, or changes to that. */
  private openChat(tab: number): void {
    const open = () => {
      const chat = UIManager.getInstance().GetWindow(windowID.WindowID_ChatPanel);
      if (chat) chat.ShowWindow([tab]);
      else UIManager.getInstance().ShowWindow(windowID.WindowID_ChatPanel, [tab]);
    };
    onChatSwitch(() => this.showChat(), open);
  }

  private showBalances(): void {
    setText(this._Coinlab, FormatCoins2(ownCoins()));
    setText(this._Diamondlab, FormatCoins2(DataModelManager.getModel('BackpackDataModel').gemObj.num));
  }
}

/** Degrees by which the board is turned, so that the player's own colour lies before him. */
function boardTurn(gameModel: GameInfoModel): number {
  const { playerColor, playerNum, checkerboardRotation, checkerboardInitRotation } = gameModel;
  // Until the server has seated him.
  const mySeatId = Math.max(0, gameModel.mySeatId);
  if (!gameModel.isOnlineGame()) return checkerboardInitRotation - playerColor * checkerboardRotation;
  if (gameModel.isPrivateRoom()) {
    const { colorIndex } = DataModelManager.getModel('PrivateRoomModel');
    return -(colorIndex + mySeatId) * checkerboardRotation;
  }
  // Two players sit opposite each other.
  const places = playerNum === ConstDefine.PLAYER_TWO ? 2 * mySeatId : -mySeatId;
  return checkerboardInitRotation + places * checkerboardRotation;
}

function showPicture(node: GameNode, path: string): void {
  ResourceLoader.loadRes(path, 'spriteFrame', (_error, frame) => {
    const sprite = node.isValid && node.getComponent(Sprite);
    if (sprite) sprite.spriteFrame = frame;
  });
}

registerComponent('CheckboardPanel', CheckboardPanel);
