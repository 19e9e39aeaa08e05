/*
 * Leads the player through a scripted power game, scene by scene. A click on a scene's button, the
 * use of the taught item or a message from NewHandGuideCtrl brings the next scene, and show()
 * makes the switch. The rolls are fixed through values in the two shared models, which the
 * controller reads when the dice are clicked, so they have to be set before that. After the last
 * lesson come the gift, a farewell with the costs of the next room, and the way out into that
 * room.
 */
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import type { CoinsInfo } from '@/core/widgets/CoinsInfo';
import { type Animation, type GameNode, registerComponent } from '@/engine';
import { reportEvent } from '@/login/reports/reportEvent';
import { SNSReport } from '@/login/reports/SNSReport';
import { ClickSubTypes, EnterTypeByPlayerExit, ReportType } from '@/login/reports/SnsType';
import type { RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { CRspGetNewPlayerGiftMsgPara } from '@/protocol/lobby/activityCenter';
import { textOf } from '@/text';
import { doubleRoll, endDoubling } from '../../state/turn';
import type { NewHandGuideCtrl } from './NewHandGuideCtrl';

/**
 * The window opens without arguments, so callers pass undefined.
 */
declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_NewHandGuide: undefined;
  }
}

/** The scenes by their numbers; those between are passed over. */
const Scene = {
  none: 0,
  greeting: 2,
  items: 3,
  chooseRoll: 5,
  chooseSix: 6,
  doubleRoll: 7,
  luckyNumber: 9,
  bonusRoll: 10,
  shield: 11,
  protected: 12,
  farewell: 13,
} as const;

const { PropsType, MyLocalSeatID } = ConstDefine;
const { DoubleCastData, ControlCastData, AvoidKickData } = PropsType;

/** The item that a scene teaches. */
const taught: { readonly [scene: number]: number } = {
  [Scene.chooseRoll]: ControlCastData,
  [Scene.doubleRoll]: DoubleCastData,
  [Scene.shield]: AvoidKickData,
};

/** The rolls that the player makes with an item, and without. */
const rolls = { chosen: 6, doubled: 5, next: 2 };

/**
 * Delays before a scene appears, so that the roll or move it talks about can be seen first.
 */
const seconds = { doubled: 1.5, bonusRoll: 1, protected: 5 };

/** Tells the player of the tutorial what to do, and lets him do nothing else. */
export class NewHandGuide extends UIBaseWindow {
  /** By number; a scene that is passed over has none. */
  scenes!: GameNode[];
  /** The player's items, from doubled rolls on, and the light around the one to touch. */
  itemBtn!: GameNode[];
  /**
   * Matches itemBtn by index; a button without a box is allowed.
   */
  SelectedBox!: Animation[];
  /** The choice of a roll. */
  controlDice!: GameNode;
  /** What the real game costs that follows. */
  CoinsInfo!: CoinsInfo;
  /** Points at the token to touch. */
  ArrowBaseNode!: Animation;

  /**
   * Set by show() alone. goOn and useItem compare it with the click, so a touch that does not
   * belong to the scene changes nothing.
   */
  private scene: number = Scene.none;
  /**
   * Chosen in sayFarewell and entered in CloseWindow; undefined when no room was found.
   */
  private next: RoomRow | undefined;
  private readonly game = DataModelManager.getModel('GameInfoModel');
  private readonly roster = DataModelManager.getModel('PlayerInfoModel');

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.ArrowBaseNode.node.active = false;
    // Scenes without a NextBtn are left by touching an item or the dice, or through a game event.
    for (const scene of this.scenes) scene.findDeep('NextBtn')?.on('click', this.goOn, this);
    for (const [index, item] of this.itemBtn.entries()) {
      // The kind is worked out from the position, so the buttons must lie in the order of the kind
      // numbers, beginning with DoubleCastData.
      item.on('click', () => this.useItem(index + DoubleCastData), this);
    }
    this.controlDice.on('click', this.chooseSix, this);
    MessageCenter.addListen(this, this.onGameEvent, MessageIDS.MsgID_PlayerMoveChessEnd);
    MessageCenter.addListen(this, this.point, MessageIDS.MsgID_GuideArrowBaseNode);
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    // Opening the window begins the lessons again from the greeting.
    this.show(Scene.greeting);
  }

  private show(scene: number): void {
    this.scene = scene;
    UIManager.getInstance().HideWindow(windowID.WindowID_ShowDetailProps);
    // A number that no node is named after hides all scenes; Scene.none clears the window this way
    // while the game plays.
    for (const node of this.scenes) node.active = node.name === `Scene${scene}`;
    for (const [index, item] of this.itemBtn.entries()) {
      const isTaught = taught[scene] === index + DoubleCastData;
      // All of them are introduced together.
      item.active = isTaught || scene === Scene.items;
      const box = this.SelectedBox[index];
      if (box) box.node.active = isTaught;
      if (isTaught) box?.play();
    }
  }

  /** The player has read a scene. */
  private goOn(): void {
    // Scenes that wait for an action have no branch here, so reading on cannot skip the action.
    if (this.scene === Scene.greeting) this.show(Scene.items);
    else if (this.scene === Scene.items) this.show(Scene.chooseRoll);
    else if (this.scene === Scene.bonusRoll) this.letRoll();
    else if (this.scene === Scene.protected) this.giveReward();
    else if (this.scene === Scene.farewell) this.CloseWindow();
  }

  /** The next roll brings the player's token where the script needs it. */
  private letRoll(): void {
    this.show(Scene.none);
    // The controller takes GMDiceCount only when neither controlPoint nor a doubling is set, hence
    // endDoubling on the next line. With both gone, the click on the dice gives 2.
    this.game.GMDiceCount = rolls.next;
    endDoubling(this.game);
    (this.game.gameCtrl as NewHandGuideCtrl).letRoll();
  }

  // Items

  private useItem(kind: number): void {
    // In the introduction all items are visible, but none is taught, so touching them does
    // nothing. A second touch fails here too, because the first one has already changed the scene.
    if (taught[this.scene] !== kind) return;
    if (kind === ControlCastData) {
      // The item is not used up yet; chooseSix takes it once the roll is chosen.
      this.show(Scene.chooseSix);
      return;
    }
    if (kind === DoubleCastData) this.useDoubling();
    else {
      this.letRoll();
      MessageCenter.sendMessage(MessageIDS.MsgID_ShowAvoidKickProps, [MyLocalSeatID, 1]);
    }
    this.takeItem(kind);
  }

  private chooseSix(): void {
    const { game, roster } = this;
    this.show(Scene.none);
    roster.requstItemID = ControlCastData;
    // Must be set before the dice message: the controller prefers controlPoint to a doubling and
    // to GMDiceCount, so the roll is 6. It is cleared below so that no later roll repeats it.
    roster.controlPoint = rolls.chosen;
    MessageCenter.sendMessage(MessageIDS.MsgID_DiceClicked);
    this.takeItem(ControlCastData);
    roster.controlPoint = 0;
    game.GMDiceCount = 0;
  }

  private useDoubling(): void {
    this.show(Scene.none);
    this.roster.UsedPropsItemID = DoubleCastData;
    // The five counts twice: the controller rolls 2 * 5 = 10, and for a 10 it leaves the move to
    // the player. The lucky number scene then stays until the picked-up item brings the bonus
    // roll.
    doubleRoll(this.game, rolls.doubled);
    MessageCenter.sendMessage(MessageIDS.MsgID_DiceClicked);
    this.scheduleOnce(() => this.show(Scene.luckyNumber), seconds.doubled);
  }

  private takeItem(kind: number): void {
    // The script hands out one of each item, so using it leaves 0; the message brings the same
    // count to the item bar.
    this.roster.GetSelfInfo()?.setItemIdPropsCount(kind, 0);
    MessageCenter.sendMessage(MessageIDS.MsgID_InitSelfProps, [kind, 0, MyLocalSeatID]);
  }

  // What happens in the game

  private onGameEvent([event, scene]: readonly [event: number, scene: number]): void {
    // Scenes 10, 11 and 12 count whatever the event number is. Scene 7 is announced for any token
    // that leaves its base, with its seat as the event, so a launch by seat 1 sends [1, 7] and is
    // ignored. Scene 12 is announced before the attacker's last roll, and its delay leaves time
    // for that roll and move.
    if (this.game.gameType !== GameTypes.GT_HandGuide) return;
    if (scene === Scene.bonusRoll) this.scheduleOnce(() => this.show(scene), seconds.bonusRoll);
    else if (scene === Scene.protected) this.scheduleOnce(() => this.show(scene), seconds.protected);
    else if (scene === Scene.shield || event === MyLocalSeatID) this.show(scene);
  }

  private point([isShown, inBase]: readonly [isShown: number, inBase: number]): void {
    const { node } = this.ArrowBaseNode;
    const tokens = this.game.gameCtrl?.checkerBoard.getPlayerChess(MyLocalSeatID) ?? [];
    // In the base, the first token still on grid 0 is meant; on the way, the first one that can be
    // touched. Without such a token the arrow stays hidden.
    const token = tokens.find((chess) => (inBase === 1 ? chess.GridIndex === 0 : chess.button.interactable));
    node.active = isShown === 1 && token !== undefined;
    if (!node.active || !token) return;
    const { x, y } = token.node.toWorld();
    // Token and arrow have different parents, so the position goes through world coordinates.
    node.position = this.node.toLocal(x, y);
    this.ArrowBaseNode.play();
  }

  // The end

  private giveReward(): void {
    const gifts = DataModelManager.getModel('NewPlayerGiftModel');
    const gift = gifts.getGiftData(gifts.GiftPropsID);
    const end = () => this.sayFarewell();
    this.show(Scene.none);
    // With no gift to give, the farewell follows at once.
    if (!gift?.itemNum) {
      end();
      return;
    }
    const collect = () => {
      reportEvent('custom_powertutorial_collect', { game: 'power', players: 4 }, true);
      SNSReport.notifyReport(ReportType.ClickSnsType, ClickSubTypes.CST_GetGuideReward);
      // The farewell does not wait for the server; onCollected handles the answer whenever it
      // comes.
      MirvoFacade.getHallManager().reqGetNewPlayerGiftMsgPara(gifts.GiftPropsID, onCollected);
      end();
    };
    const text = textOf('PropGuidePanel.NewHandGuide_AwardHint');
    UIManager.getInstance().ShowWindow(
      windowID.WindowID_ReceiveAward,
      [gift.iD[0], gift.num[0] ?? 0, false, collect, undefined, text],
      null,
      undefined,
      false,
      collect,
    );
  }

  private sayFarewell(): void {
    this.next = RoomManager.roomFor(GameTypes.GT_PropsOnline);
    // Without a room both amounts show as 0, and leaving then enters no new game.
    this.CoinsInfo.init(Number(this.next?.firstWin ?? 0), this.next?.minbean ?? 0);
    this.show(Scene.farewell);
  }

  /** From here the player goes on in a real game. */
  private CloseWindow(): void {
    SNSReport.notifyReport(ReportType.ClickSnsType, ClickSubTypes.CST_Exit_Guide);
    reportEvent('custom_powertutorial_completed');
    const { game, roster, next } = this;
    // The room is entered only in the callback, after the tutorial game has been left.
    roster.ExitGame(() => {
      game.enterType = EnterTypeByPlayerExit.ET_NewGuide;
      if (next) RoomManager.enter(next);
    });
  }
}

/**
 * Uses nothing of the window, which may be closed by then. The gift model takes any answer,
 * successful or not; result 0 refreshes the coins, another one shows a failure, and no answer at
 * all changes nothing.
 */
function onCollected(result: number, answer?: InstanceType<typeof CRspGetNewPlayerGiftMsgPara>): void {
  if (answer) DataModelManager.getModel('NewPlayerGiftModel').setServerGetData(result, answer);
  if (answer?.ResultID.tvalue === 0) OnOnlyRefreshCoins();
  else if (answer) toast(textOf('PropGuidePanel.NewHandGuide_Get_Failure'), true);
}

registerComponent('NewHandGuide', NewHandGuide);
