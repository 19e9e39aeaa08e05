import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { GameTypes, PopGiftBagSceneType, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { UITool } from '@/core/util/UITool';
import {
  Animation,
  application,
  Component,
  type GameNode,
  instantiate,
  type Prefab,
  registerComponent,
  world,
} from '@/engine';
import { reportStage } from '@/hall/reportStage';
import '@/match/online/services';
import { offerGiftPacks } from '@/shop/offerGiftPacks';
import { Checkerboard } from '../board/Checkerboard';
import type { GameCtrl } from '../ctrl/GameCtrl';
import type { GamePanelView } from '../ctrl/partners';
import { Dice } from '../dice/Dice';
import type { UndoDice } from '../dice/UndoDice';
import '../guide/ClassicGuideModel';
import type { CheckboardPanel } from '../scene/CheckboardPanel';
import { LocalPlayerView } from '../seats/LocalPlayerView';
import { isAtLeft, isFar } from '../state/sides';
import { BOX, tableLayout } from '../state/tableLayout';
import { KickPlayerReward } from './KickPlayerReward';
import { TrustSwitch } from './TrustSwitch';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The match goes on as another kind of game. */
    ChangePlay: undefined;
    /** The second die of a doubled roll comes, or goes. */
    UpdatePlayerDiceBgSize: [seat: number, isShown: boolean];
    /** Keeps touches off the board, or lets them through again. */
    NotClickGamePanel: [isKeptOff: boolean];
  }
}

/** Faces with which the die waits: for this player, and for another one. */
const waitingFaces = { own: 6, other: 7 };

/** The heart of a match: has the rules work in every frame, and puts the one die before the seat on turn. */
export class GamePanel extends Component implements GamePanelView {
  dicePrefab!: Prefab;
  diceObj!: GameNode;
  diceCom!: Dice;
  /** Lets rolls be undone; only in rooms that offer it. */
  undoCom: UndoDice | null = null;
  /** Seat at which the die waits; -1 none. */
  resetDiceSeatId = -1;
  gameCtrl: GameCtrl | null = null;
  /** The bars around the board, and the board's picture. */
  checkboardPanel: CheckboardPanel | null = null;

  protected readonly gameModel = DataModelManager.getModel('GameInfoModel');
  protected readonly playerModel = DataModelManager.getModel('PlayerInfoModel');
  private readonly trustSwitch = new TrustSwitch();
  private isInitUndo = false;
  /** Lets the messages go that have waited for the match. */
  releaseStart: () => void = () => {};

  override onLoad(): void {
    this.releaseStart = MessageCenter.hold();
    MessageCenter.addListen(this, this.initGameCtrl, MessageIDS.MsgID_ChangePlay);
    this.playerModel.gameNode = this.node;
    this.makeDie();
    this.checkboardPanel =
      world.canvas && UITool.SearchComp(world.canvas, 'CheckboardPanel', 'CheckboardPanel');
    application.on('resize', this.onResize, this);
    MessageCenter.addListen(this, this.onDiceBgSize, MessageIDS.MsgID_UpdatePlayerDiceBgSize);
    MessageCenter.addListen(this, this.onNotClickGamePanel, 'NotClickGamePanel');
  }

  override start(): void {
    this.takeGameCtrl();
    if (this.gameModel.isOnlineGame()) {
      this.trustSwitch.load(this.node);
      this.node.addComponent(KickPlayerReward);
    }
    offerGiftPacks(PopGiftBagSceneType.EnterRoom, this.gameModel.roomData?.id);
  }

  /** The die lies in front of everything on the board. */
  private makeDie(): void {
    const view = this.node.part(LocalPlayerView);
    this.diceObj = instantiate(this.dicePrefab);
    this.diceObj.active = false;
    this.node.parent?.addChild(this.diceObj);
    this.diceCom = this.diceObj.part(Dice);
    view.init(this);
    this.getComponent(Checkerboard)?.init(this);
    this.diceCom.Init(view, this);
  }

  // The rules

  private takeGameCtrl(): void {
    this.gameCtrl = this.checkboardPanel?.gameCtrl ?? null;
    this.gameCtrl?.gameInit(this.node);
  }

  /** Begins anew with the rules of the game type that is set now. */
  initGameCtrl(): void {
    this.checkboardPanel?.initGameCtrl();
    this.takeGameCtrl();
  }

  gameStart(): void {
    this.gameCtrl?.gameStart();
    this.scheduleOnce(this.beginTurns);
  }

  /** In a frame of its own: on a slow phone the start has filled one. */
  private beginTurns(): void {
    this.releaseStart();
    if (!this.gameCtrl) return;
    // The first turn began before the tips of the game were there.
    if (!this.isDeviceShared()) this.rollSixOutChess();
    reportStage(GAME_STATE_TYPE.GST_START_GAME);
  }

  override update(dt: number): void {
    this.gameCtrl?.update(dt);
  }

  // The die

  /** Lets a seat roll. */
  showDice(seat: number): void {
    this.placeDice(seat);
    this.showHint(seat);
    const isShared = this.isDeviceShared();
    this.enableDic(isShared || seat === ConstDefine.MyLocalSeatID);
    if (!isShared) this.rollSixOutChess();
  }

  protected placeDice(seat: number): void {
    const { diceObj, diceCom } = this;
    const { seat: scale, places } = tableLayout();
    // The second die lies towards the middle.
    const side = isAtLeft(seat) ? 1 : -1;
    const portrait = places[seat];
    if (portrait) diceObj.setPosition(portrait.x + side * BOX * scale, portrait.y);
    diceObj.scale = scale;
    diceObj.active = true;
    const turn = isFar(seat) && this.isDeviceShared() ? 180 : 0;
    for (const face of [diceCom.showPoint, diceCom.aniPoint, diceCom.doubleDiceSpr]) face.rotation = turn;
    diceCom.doubleDice.scaleX = side;
    diceCom.doubleDiceSpr.scaleX = side;
  }

  /** Between the near seats; in a wide window below the own dice box, with the items above. */
  private placeUndo(): void {
    const { board, seat, places } = tableLayout();
    const own = places[ConstDefine.MyLocalSeatID];
    const node = this.undoCom?.node;
    if (!node || !own) return;
    if (board > 1) node.setPosition(own.x + 76 * seat, own.y - 104 * seat);
    else node.setPosition(0, own.y + 4);
  }

  private onResize(): void {
    this.placeUndo();
    this.trustSwitch.place();
    const { active } = this.diceObj;
    if (this.resetDiceSeatId >= 0) this.placeDice(this.resetDiceSeatId);
    this.diceObj.active = active;
  }

  /** Shows the die that lets a roll be undone. */
  initUndoNode(): void {
    if (this.isInitUndo) return;
    this.isInitUndo = true;
    ResourceLoader.loadRes('prefabs/UndoNode', 'prefab', (_error, prefab) => {
      if (!prefab || !this.isValid) return;
      const node = instantiate(prefab);
      this.node.parent?.addChild(node);
      this.undoCom = node.getComponent<UndoDice>('UndoDice');
      this.placeUndo();
    });
  }

  /** Points at the die whenever a person has to touch it on this device. */
  private showHint(seat: number): void {
    const { hintNode } = this.diceCom;
    const isHere = seat === ConstDefine.MyLocalSeatID || this.gameModel.isOfflineGame();
    const isPerson = this.playerModel.getPlayer(seat)?.playerType !== PLAYER_TYPE.PT_ROBOT;
    hintNode.active = isHere && isPerson;
    this.turnHint(seat);
    if (hintNode.active) hintNode.getComponent(Animation)?.play();
  }

  /** The hand comes from the middle. */
  protected turnHint(seat: number): void {
    const side = isAtLeft(seat) ? -1 : 1;
    const { hintNode } = this.diceCom;
    hintNode.x = side * this.gameModel.diceHintPos.x;
    hintNode.scaleY = side;
  }

  /** Lets the die wait at a seat; it changes nothing where it waits already. */
  resetDiceAnim(seat: number): void {
    if (seat === this.resetDiceSeatId) return;
    this.resetDiceSeatId = seat;
    this.diceObj.getComponent(Animation)?.stop();
    this.diceCom.showPoint.active = false;
    this.placeDice(seat);
    const isOther = !this.isDeviceShared() && seat !== ConstDefine.MyLocalSeatID;
    this.diceCom.setAniPoint(isOther ? waitingFaces.other : waitingFaces.own);
  }

  hideDice(): void {
    this.diceObj.active = false;
  }

  enableDic(enabled: boolean): void {
    this.diceCom.EnableDiceBtn(enabled);
  }

  /** Shows the hand that points at the die, or hides it. */
  hideHintNode(visible: boolean): void {
    this.diceCom.hintNode.active = visible;
  }

  /** Several people play on this device, each from his own side. */
  private isDeviceShared(): boolean {
    return !this.gameModel.isRotateName() && this.gameModel.gameType !== GameTypes.GT_HandGuide;
  }

  private onDiceBgSize([seat, isShown]: readonly [seat: number, isShown: boolean]): void {
    if (isShown) this.hideHintNode(false);
    else this.diceCom.SetdoubleDiceSpr(seat, -1);
  }

  /** Tells a beginner whose tokens are all in the base what he needs. */
  rollSixOutChess(): void {
    const tips = DataModelManager.getModel('ClassicGuideModel');
    const { MyLocalSeatID, CHESS_COUNT } = ConstDefine;
    const isOwnTurn = this.gameModel.CurSeat === MyLocalSeatID && tips.isContinue();
    const inBase = this.getComponent(Checkerboard)?.CurStatusCount(Status.Inactive, MyLocalSeatID);
    if (isOwnTurn && inBase === CHESS_COUNT) tips.tipsRollSix(this.diceObj);
    else tips.hideRollSix();
  }

  // The board

  /** Turns the board so that the player's own colour lies before him. */
  initGamePanelBg(): void {
    const picture = this.checkboardPanel?.turnBoard();
    const lights = this.node.getChildByName('bg');
    if (lights && picture !== undefined) lights.rotation = picture;
  }

  private onNotClickGamePanel([isKeptOff]: readonly [isKeptOff: boolean]): void {
    const mask = this.node.getChildByName('mask');
    if (mask) mask.active = isKeptOff;
  }

  // Play by the server

  /** The server plays for this player (1), who can end that, or does so no longer. */
  SetPlayerTrustState(state: number): void {
    this.trustSwitch.show(state === 1);
    // The die takes no touches meanwhile.
    this.diceCom.hintNode.child('Hand').active = state !== 1;
  }
}

registerComponent('GamePanel', GamePanel);
