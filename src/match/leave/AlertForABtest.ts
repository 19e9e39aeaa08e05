/*
 * Shows a prompt that offers a player something in return for staying, and reports which button
 * was touched. The test group decides the offer, and the group together with the place (lobby or
 * match) decides what the two main buttons do. ShowWindow stores these two actions first and then
 * fills in picture, texts and price; the touch handlers later run whatever was stored. The room
 * picked while filling in is shared state: it sets the price and the mode picture, and the actions
 * that start or change a game use it.
 */
import { assign } from '@/base/assign';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { AdModeKey, GameTypes, SaveAdCount } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { quit } from '@/core/scene/GameManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import type { CoinsInfo } from '@/core/widgets/CoinsInfo';
import { type GameNode, registerComponent } from '@/engine';
import { AbTestModel } from '@/login/AbTestModel';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType } from '@/login/reports/SnsType';
import type { RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';
import { unknownRoom } from '../state/retention';
import { changePlay } from './changePlay';

/** What is reported: the button, where the prompt stood, and what it offered. */
const ButtonKind = {
  returnBtn: 100001,
  CloseBtn: 100002,
  ExitBtn: 100003,
  TryBtn: 100004,
  StayBtn: 100005,
} as const;
const SceneKind = { InGame: 1, MainGame: 2 } as const;
/**
 * None is reported when the current game type has no entry in the table of modes.
 */
const AlertKind = { None: 0, Classic: 1, Props: 2, Gifts: 3 } as const;

const mode = { width: 448, height: 214 };
const prize = { width: 168, height: 168, text: 'RetainUser.newsuserB_tips_stay' };

/** What can be offered: the ground and the size of its picture, and its text. */
const offers = {
  classic: { ...mode, tile: 'blue', picture: 'tile_classic', text: 'RetainUser.newsuserA_power_tips' },
  power: { ...mode, tile: 'orange', picture: 'tile_power', text: 'RetainUser.newsuserA_classic_tips' },
  box: { ...prize, tile: 'green', picture: 'box' },
  coins: { ...prize, tile: 'green', picture: 'coins' },
} as const;

interface Chest {
  /**
   * Chooses only the picture, coins or box; the prize text is read the same way for both.
   */
  IsCoinsGift?: boolean;
  /** Its first element tells the prize, a text for each language. */
  GetluckyboxContent?: string[][];
}

const { LanguageType } = ConstDefine;
const match = () => DataModelManager.getModel('GameInfoModel');

/** The mode of an online match, and the one that its players may not know yet. */
const modes = new Map<number, { own: number; other: number }>([
  [GameTypes.GT_Online, { own: AlertKind.Classic, other: AlertKind.Props }],
  [GameTypes.GT_PropsOnline, { own: AlertKind.Props, other: AlertKind.Classic }],
]);

/**
 * Makes a new player who wants to leave an offer to stay. Group "A" is offered the mode that it does not know, group
 * "B" a box for some more matches.
 */
export class AlertForABtest extends UIBaseWindow {
  _title1!: GameNode;
  _MessageLab!: GameNode;
  _MessageGiftLab!: GameNode;
  /** What the offered mode costs. */
  CoinsInfo!: CoinsInfo;
  _BgIcon!: GameNode;
  _Toys!: GameNode;
  _TryBtnLabel!: GameNode;
  _QuitBtnLabel!: GameNode;

  private testType: 'A' | 'B' = 'A';
  private room: RoomRow | undefined;
  /**
   * Both actions do nothing until ShowWindow has chosen them.
   */
  private tryEvent = () => {};
  private quitEvent = () => {};

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.testType = AbTestModel.getAbTestType(ConstDefine.AbTestId.UserRetention);
  }

  override get isPassing(): boolean {
    return true;
  }

  /**
   * Without an argument the group found on loading counts, so InitWindowOnLoad has to run first. A
   * group that is passed in changes the offer and the buttons, while reports still carry the
   * loaded one.
   */
  override ShowWindow([group]: readonly ['A' | 'B'] = [this.testType]): void {
    super.ShowWindow();
    const isLobby = group === 'A' && !SceneManager.isInMatch();
    // Only group "A" outside a match gets the lobby's pair of actions. Group "B" gets stayInGame
    // and exitGame wherever the prompt stands.
    if (isLobby) [this.tryEvent, this.quitEvent] = [this.startGame, this.quitGame];
    else this.tryEvent = group === 'A' ? this.changeMode : this.stayInGame;
    if (!isLobby) {
      this.quitEvent = this.exitGame;
      AdManager.getInstance().loadBannerAds250(SaveAdCount.BannerExitOnline, AdModeKey.Online);
    }
    this.initIconAndLabel(group);
  }

  override HideWindow(): void {
    super.HideWindow();
    // Runs after a lobby prompt too, although that one has loaded no banner.
    AdManager.getInstance().closeBannerAds();
  }

  override onBackKey(): boolean {
    // The back key takes the way of the close button, so it is reported as CloseBtn as well.
    this._onCloseBtnTouchEnd();
    return true;
  }

  _onTryBtnTouchEnd(): void {
    // The action runs after closing and still needs the room, so closing must not clear it.
    this.close();
    this.tryEvent();
  }

  /** The window stays until the scene changes. */
  _onQuitBtnTouchEnd(): void {
    this.quitEvent();
  }

  _onCloseBtnTouchEnd(): void {
    const mode = modes.get(match().gameType);
    // Game types other than the two online ones close without a report.
    if (mode) this.report(ButtonKind.CloseBtn, mode.own);
    this.close();
  }

  private report(button: number, alert: number, scene: number = SceneKind.InGame): void {
    SNSReport.notifyReport(ReportType.ABTestSnsType, button, this.testType, scene, alert);
  }

  // What it says

  private initIconAndLabel(group: 'A' | 'B'): void {
    setText(this._title1, textOf('RetainUser.newsuserA_tips_leave'));
    setText(this._QuitBtnLabel, textOf('RetainUser.newsuserA_tips_quit'));
    const isBox = group === 'B';
    // Set anew at each showing, so no room is left over from an earlier offer. Without a room the
    // price is hidden.
    this.room = isBox ? undefined : unknownRoom(match());
    this.CoinsInfo.node.active = this.room !== undefined;
    if (this.room) this.CoinsInfo.init(Number(this.room.firstWin), this.room.minbean);
    setText(this._TryBtnLabel, textOf(`RetainUser.newsuserA_tips_${isBox ? 'stay' : 'try'}`));
    this._MessageGiftLab.active = isBox;
    if (isBox) this.offerBox();
    else this.offerMode();
  }

  private offerMode(): void {
    // The picture follows the room, the report follows the match: in a GT_Online match, a
    // GT_PropsOnline room shows 'power' and 2 is reported.
    const other = modes.get(match().gameType)?.other ?? AlertKind.None;
    this.initIconLabelData(this.room?.GameType === GameTypes.GT_Online ? 'classic' : 'power');
    this.report(
      ButtonKind.returnBtn,
      other,
      SceneManager.isInMatch() ? SceneKind.InGame : SceneKind.MainGame,
    );
  }

  private offerBox(): void {
    const { IsCoinsGift, GetluckyboxContent } =
      CommonCfgModel.getCommonDataByKey<Chest>('TarvoTestRetainUser') ?? {};
    this.initIconLabelData(IsCoinsGift ? 'coins' : 'box');
    const prizes = GetluckyboxContent?.[0] ?? [];
    // English and Chinese share the first text.
    const language = Math.max(0, Number(LocalManager.getLanguageType()) - LanguageType.English);
    // A missing or empty text falls back to the first, and without any prizes the line is empty.
    // With two texts, a language two above English finds nothing at index 2 and gets the one at 0.
    setText(this._MessageGiftLab, prizes[language] || prizes[0] || '');
    this.report(ButtonKind.returnBtn, AlertKind.Gifts);
  }

  private initIconLabelData(offer: keyof typeof offers): void {
    const { condition, progress } = DataModelManager.getModel('BackpackDataModel');
    const { tile, picture, width, height, text } = offers[offer];
    setFrame(this._BgIcon, `common/tile_${tile}`);
    setFrame(this._Toys, `lobby/${picture}`);
    // One node serves all offers, so its size is set each time: 448 by 214 for a mode, 168 by 168
    // for a prize.
    assign(this._Toys, { width, height });
    // The condition fills two places of the text, num1 and num3, with the progress between them as
    // num2.
    setText(this._MessageLab, textOf(text, { num1: condition, num2: progress, num3: condition }));
  }

  // What its buttons do

  private readonly changeMode = (): void => {
    // Without a room the touch has only closed the window, and nothing is reported.
    if (!this.room) return;
    // Reads the type of the match being left, so it comes before the change to the other room.
    this.report(ButtonKind.TryBtn, modes.get(match().gameType)?.other ?? AlertKind.None);
    changePlay(this.room);
  };

  private readonly exitGame = (): void => {
    // Reported before leaving, while the match's type can still be read.
    this.report(ButtonKind.ExitBtn, modes.get(match().gameType)?.other ?? AlertKind.None);
    DataModelManager.getModel('PlayerInfoModel').ExitGame();
  };

  private readonly stayInGame = (): void => {
    // Staying needs no more than this report, as the window is closed already. It names the
    // player's own mode, not the other one.
    this.report(ButtonKind.StayBtn, modes.get(match().gameType)?.own ?? AlertKind.None);
  };

  private readonly startGame = (): void => {
    if (this.room) RoomManager.enter(this.room);
  };

  private readonly quitGame = (): void => {
    quit();
    // The lobby has no running match to take a mode from, so Classic is reported each time.
    this.report(ButtonKind.ExitBtn, AlertKind.Classic, SceneKind.MainGame);
  };
}

registerComponent('AlertForABtest', AlertForABtest);
