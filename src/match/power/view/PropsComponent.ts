import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { keptItems, slotOf } from '@/core/const/itemKinds';
import { GameTypes, PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceManager } from '@/core/res/ResourceManager';
import { TimerManager } from '@/core/util/TimerManager';
import { application, Component, type GameNode, instantiate, type Point, registerComponent } from '@/engine';
import { textOf } from '@/text';
import { isSeatHome } from '../../board/arrivals';
import type { OfflineCtrl } from '../../ctrl/OfflineCtrl';
import { isFar } from '../../state/sides';
import { ONLY_BAR_X, seatOnPanel, tableLayout } from '../../state/tableLayout';
import { BoardItems } from './BoardItems';
import { ItemFlight } from './ItemFlight';
import { classicPlaces, fivePlaces, type ItemPlaces, sixPlaces } from './itemPlaces';
import type { PropsItem } from './PropsItem';
import type { PropsItemInfo } from './PropsItemInfo';
import type { PropsPrompt } from './PropsPrompt';
import { Shields } from './Shields';
import { Suggestions } from './Suggestions';
import { localSquare, type Quarters } from './serverSquares';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A seat begins with so many items of a kind. */
    InitLocalPlayerProps: [itemId: number, count: number, seat: number];
    /** The player has chosen the roll that an item gives him. */
    RequestUseControlProps: [face: number];
    /** Raises (1) or drops (0) the shields that the tokens of a seat show. */
    ChessProtectiveCover: [seat: number, on: number];
    /** The tip about leaving the base may be shown again. */
    ClearTakeOffTips: undefined;
  }
}

const { ControlCastData, LuckyNumData } = ConstDefine.PropsType;
const { PS_PlayDice, PS_SelMove, PS_MoveChess, PS_TakeOff } = PlayerStates;

/** A seat shows its items while it acts. */
const acting: readonly number[] = [PS_PlayDice, PS_SelMove, PS_MoveChess, PS_TakeOff];

/** From the lower bar's middle up to that of a wide window. */
const BOTTOM_Y = 588;
const START_BELOW = 43;
const SWING = 150;
const ICON_STAYS = 1;

/** The rules of a power game, as far as its items need them. */
export type PowerRules = Pick<
  OfflineCtrl,
  'gamePanel' | 'checkerBoard' | 'localPlayerView' | 'guideModel'
> & {
  /** Online: how the server numbers the squares. */
  getMapPoints?(): Quarters;
};

/** Shows the items of a power game: on the board, with the players, and in use. The rules tell it what happens. */
export class PropsComponent extends Component {
  protected readonly places: ItemPlaces = classicPlaces;
  propsCtrl!: PowerRules;
  /** The bars by seat, or the one bar. */
  propsItemInfoList: GameNode[] = [];
  /** Where the item lay that was taken last. */
  StartPropsPos: Point | undefined;

  readonly playerModel = DataModelManager.getModel('PlayerInfoModel');
  readonly gameModel = DataModelManager.getModel('GameInfoModel');
  private readonly guideModel = DataModelManager.getModel('ClassicGuideModel');
  private items!: BoardItems;
  private flight!: ItemFlight;
  private shields!: Shields;
  private icon!: PropsPrompt;
  private suggestions!: Suggestions;
  /** The item in use disappears soon. */
  private isHidePropsIcon = false;
  private timerKey = -1;

  /** The nodes of the items on the board. */
  get PropsItem(): readonly GameNode[] {
    return this.items.nodes;
  }

  /** Builds all that it shows; the prefabs have been loaded. */
  init(gameNode: GameNode, ctrl: PowerRules): void {
    this.propsCtrl = ctrl;
    const board = ctrl.checkerBoard;
    const make = (name: string, parent: GameNode): GameNode => {
      const prefab = ResourceManager.getInstance().getPrefab(name);
      if (!prefab) throw new Error(`A power game needs the prefab "${name}"`);
      const node = instantiate(prefab);
      parent.addChild(node);
      return node;
    };
    const panel = make('PropsInfoPanel', gameNode.getChildByName('Props') ?? gameNode);
    this.items = new BoardItems(panel.findDeep('ItemInfo') ?? panel, board, this.places);
    const layer = make('MoveToAniPoint', gameNode);
    this.flight = new ItemFlight(layer, layer.child('PropsItem').part<PropsItem>('PropsItem'));
    this.initPropsItemInfo(gameNode, make);
    this.shields = new Shields(gameNode, board, this.places);
    this.icon = make('PropsPrompt', gameNode).part<PropsPrompt>('PropsPrompt');
    this.icon.node.active = false;
    this.suggestions = new Suggestions(this);
    this.addMessageListen();
    application.on('resize', this.placeBars, this);
  }

  private addMessageListen(): void {
    MessageCenter.addListen(this, this.onChangeState, MessageIDS.MsgID_ChangeState);
    MessageCenter.addListen(this, this.requestUseControlProps, MessageIDS.MsgID_RequestUseControlProps);
    MessageCenter.addListen(this, this.initSelectedBox, MessageIDS.MsgID_InitSelectedBox);
    MessageCenter.addListen(this, this.initLocalPlayerProps, MessageIDS.MsgID_InitLocalPlayerProps);
    MessageCenter.addListen(this, this.showAvoidKickProps, MessageIDS.MsgID_ShowAvoidKickProps);
    MessageCenter.addListen(this, this.setPlayerGoldDice, MessageIDS.MsgID_SetPlayerGoldDicePromt);
    MessageCenter.addListen(this, this.showPropsIcon, MessageIDS.MsgID_SetPlayerShowPropsIcon);
    MessageCenter.addListen(this, this.claearTakeOffTips, MessageIDS.MsgID_ClearTakeOffTips);
    MessageCenter.addListen(this, this.changePlay, MessageIDS.MsgID_ChangePlay);
  }

  override onDisable(): void {
    for (const bar of this.bars()) bar.stopItemAni();
  }

  override onDestroy(): void {
    TimerManager.removeTimeCallBack(this.timerKey);
  }

  // The bars

  private initPropsItemInfo(gameNode: GameNode, make: (name: string, parent: GameNode) => GameNode): void {
    const { playerModel, propsCtrl } = this;
    const bottom = propsCtrl.gamePanel.checkboardPanel?._Bottom;
    if (!this.gameModel.isOfflineGame()) {
      const bar = make('PropsItemInfo', bottom ?? gameNode);
      this.propsItemInfoList = [bar];
      this.placeBars();
      const self = playerModel.GetSelfInfo();
      if (self) barOf(bar)?.init(self, propsCtrl);
      return;
    }
    for (const player of playerModel.players()) {
      const bar = make('PropsItemInfo', gameNode);
      bar.active = false;
      this.propsItemInfoList[player.seatId] = bar;
      barOf(bar)?.init(player, propsCtrl);
    }
    this.placeBars();
  }

  /** Where several play on one device the bars are on the game panel, else the one bar is on the lower bar. */
  private placeBars(): void {
    const { board, bars, barSize } = tableLayout();
    const isOne = !this.gameModel.isOfflineGame();
    for (const [seat, node] of this.propsItemInfoList.entries()) {
      const place = bars[seat];
      if (!node || !place) continue;
      if (!isOne) {
        node.setPosition(place.x / board, place.y / board);
        node.rotation = place.angle;
      } else if (board > 1) node.setPosition(place.x, place.y + BOTTOM_Y);
      else node.setPosition(ONLY_BAR_X, 0);
      node.scale = isOne ? barSize : barSize / board;
    }
  }

  private bars(): PropsItemInfo[] {
    return this.propsItemInfoList.flatMap((node) => barOf(node) ?? []);
  }

  /** Only the seat that acts shows its bar, and never a computer player. */
  onChangeState({ seatId, state }: { seatId: number; state: number }): void {
    const { playerModel, gameModel, propsItemInfoList } = this;
    if (!gameModel.isOfflineGame()) return;
    const bar = propsItemInfoList[seatId];
    const player = playerModel.getPlayer(seatId);
    const isPartner =
      gameModel.isTeamUp() &&
      seatId !== gameModel.CurSeat &&
      player?.TeamCode === playerModel.getPlayer(gameModel.CurSeat)?.TeamCode;
    if (!bar || isPartner) return;
    bar.active = acting.includes(state) && player?.playerType !== PLAYER_TYPE.PT_ROBOT;
  }

  /** The player of a seat has left. */
  removePlayer(seat: number): void {
    const bar = this.propsItemInfoList[seat];
    if (bar && this.gameModel.isLocalPropsGame()) bar.active = false;
  }

  private initLocalPlayerProps([itemId, count, seat]: readonly [number, number, number]): void {
    const bar = this.propsItemInfoList[seat];
    if (bar) barOf(bar)?.initPropsNum(itemId, count, seat);
  }

  // The items on the board

  /** Lays out the items that the match state lists; `areThere` lets them appear without a show. */
  initPropsItem(areThere = false): void {
    const { gameModel, playerModel, items } = this;
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_prop_born);
    playerModel.specialPropsPoint.clear();
    for (const [number, { ItemPos, ItemID }] of gameModel.ItemPosInfo.entries()) {
      const square = this.toLocalSquare(ItemPos);
      items.put(number, ItemID, square, areThere);
      playerModel.specialPropsPoint.set(square, ItemID);
    }
  }

  addPropsLocalView(itemId: number, place: number): void {
    const square = this.toLocalSquare(place);
    this.playerModel.specialPropsPoint.set(square, itemId);
    this.items.add(itemId, square);
  }

  /** A token takes the item off a square; it begins to fly. */
  deletePropsLocalView(itemId: number, square: number): void {
    const { playerModel } = this;
    playerModel.specialPropsPoint.delete(square);
    const place = this.items.take(square);
    if (!place) return;
    this.StartPropsPos = place;
    playerModel.PropsItemPosition = place;
    if (this.gameModel.CurSeat === ConstDefine.MyLocalSeatID) this.moveToAniProps(itemId, place);
  }

  private toLocalSquare(place: number): number {
    return this.gameModel.isOnlinePropsGame() ? this.getMapPoint(place) : place;
  }

  /** The index of one of the server's squares, as this player sees the board. */
  getMapPoint(place: number): number {
    const quarters = this.propsCtrl.getMapPoints?.();
    const { mySeatId, playerNum } = this.gameModel;
    return quarters ? localSquare(quarters, place, mySeatId, playerNum) : place;
  }

  // Flights

  /** Flies an item into the bar of the player on this device. */
  moveToAniProps(itemId: number, from: Point): void {
    const slot = this.bars()[0]?.slots[slotOf(itemId)];
    if (!slot || this.gameModel.gameType === GameTypes.GT_PropsLocal) return;
    const { x, y } = slot.node.toWorld();
    const target = this.node.toLocal(x, y);
    this.allGetPropsAni(itemId, from, target, target.x >= 0 ? SWING : -SWING);
  }

  /** Online: flies the item that a seat has found to its player. */
  otherPlayerGetPropsAni(itemId: number, seat: number): void {
    const from = this.StartPropsPos;
    const target = seatOnPanel(seat);
    const isInBar = seat === ConstDefine.MyLocalSeatID && itemId !== LuckyNumData;
    if (!from || !target || isInBar || this.gameModel.gameType === GameTypes.GT_PropsLocal) return;
    this.allGetPropsAni(itemId, from, target, from.x >= 0 ? -SWING : SWING);
  }

  private allGetPropsAni(itemId: number, from: Point, target: Point, aside: number): void {
    const start = { x: from.x, y: from.y - START_BELOW };
    this.flight.start(itemId, start, target, { x: from.x + aside, y: (from.y + target.y) / 2 });
  }

  /** Flies the item that a seat has found to its corner. */
  localGetPropsItemAni(itemId: number, seat: number): void {
    const from = this.playerModel.PropsItemPosition;
    const target = seatOnPanel(seat);
    if (!from || !target) return;
    const { swing } = this.places;
    const aside = seat < 2 ? swing : -swing;
    const side = swing ? { x: from.x + aside, y: (from.y + target.y) / 2 } : undefined;
    this.flight.start(itemId, from, target, side);
  }

  // Items in use

  private showAvoidKickProps([seat, on]: readonly [seat: number, on: number]): void {
    const { playerModel, propsCtrl } = this;
    const player = playerModel.getPlayer(seat);
    if (!player) return;
    player.PlayerRound = playerModel.GameRound;
    const isPlayingOn = this.gameModel.isTeamUp() && isSeatHome(propsCtrl.checkerBoard, seat);
    const partner = isPlayingOn ? playerModel.getTeamPlayer(seat) : undefined;
    const shielded = partner?.seatId ?? seat;
    if (on === 1) {
      if (partner) partner.PlayerRound = playerModel.GameRound + (partner.seatId < 2 ? 1 : 0);
      this.shields.raise(shielded, seat, () =>
        MessageCenter.sendMessage(MessageIDS.MsgID_ChessProtectiveCover, [shielded, 1], false),
      );
      return;
    }
    player.AvoidKickSwitch = false;
    if (partner) partner.AvoidKickSwitch = false;
    MessageCenter.sendMessage(MessageIDS.MsgID_ChessProtectiveCover, [shielded, on], false);
  }

  /** Shows the item in use at a token, or lets it go after a moment. */
  private showPropsIcon([flag, , token, itemId = 0]: readonly [number, number, GameNode?, number?]): void {
    if (flag && token) {
      this.closePropsIcon();
      this.icon.ShowPropsIcon(token, itemId);
    } else if (this.icon.node.active && !this.isHidePropsIcon) {
      this.isHidePropsIcon = true;
      this.timerKey = TimerManager.addTimeCallBack(ICON_STAYS, () => {
        this.isHidePropsIcon = false;
        // An item may have been used meanwhile.
        const { UsedPropsItemID } = this.playerModel;
        this.icon.HidePropsIcon();
        this.playerModel.UsedPropsItemID = UsedPropsItemID;
      });
    }
  }

  closePropsIcon(): void {
    TimerManager.removeTimeCallBack(this.timerKey);
    this.isHidePropsIcon = false;
    this.icon.HidePropsIcon();
  }

  /** The golden die shows the roll that a lucky number gives. */
  private setPlayerGoldDice([seat, point]: readonly [seat: number, point: number]): void {
    const { diceCom, diceObj } = this.propsCtrl.gamePanel;
    diceCom.setShowGoldDice(point);
    if (this.playerModel.TrustState === 1) return;
    const isBelow = this.places === classicPlaces && isFar(seat);
    const isTurned = isBelow && !this.gameModel.isRotateName();
    const tip = {
      parent: diceObj,
      text: textOf('Tips.Tips_Game_Props_UseTips_LuckyNumber'),
      isShowBG: true,
      overflow: 0,
      pos: { x: 0, y: isBelow ? -40 : 35 },
      arrowDire: isBelow ? 0 : 1,
      textRoa: isTurned ? 180 : 0,
    } as const;
    MessageCenter.sendMessage(MessageIDS.MsgID_ShowAutotips, tip, false);
  }

  private requestUseControlProps([face]: readonly [face: number]): void {
    const { playerModel, gameModel } = this;
    playerModel.requstItemID = ControlCastData;
    playerModel.controlPoint = face;
    if (!gameModel.isOnlinePropsGame()) {
      MessageCenter.sendMessage(MessageIDS.MsgID_LocalPlayerUseProps, [ControlCastData, gameModel.CurSeat]);
      return;
    }
    // A refused roll gives the die back.
    this.propsCtrl.gamePanel.enableDic(false);
    MessageCenter.sendMessage(MessageIDS.MsgID_DiceClicked);
    playerModel.UsedPropsItemID = ControlCastData;
  }

  // Suggestions

  /** Points at the square that a suggestion is about. */
  private initSelectedBox([flag, parent, square = -1]: readonly [number, GameNode?, number?]): void {
    const place = this.propsCtrl.checkerBoard.grids[square]?.MapPos;
    if (flag === 1 && parent && place) this.guideModel.frameChess(parent, place);
    else this.guideModel.closeFrameChess();
  }

  /** May suggest an item to a beginner whose turn begins. */
  showPromt(seat: number): void {
    this.suggestions.showPromt(seat);
  }
  initFirstLocalPropPromt(): void {
    this.suggestions.initFirstLocalPropPromt();
  }
  private claearTakeOffTips(): void {
    this.suggestions.claearTakeOffTips();
  }

  // Another match

  /** Takes all items off the board. */
  hideItems(): void {
    this.items.hide();
  }

  onReplayGame(): void {
    this.hideItems();
    for (const kind of keptItems) {
      MessageCenter.sendMessage(MessageIDS.MsgID_InitSelfProps, [kind, 0, ConstDefine.MyLocalSeatID]);
    }
  }

  private changePlay(): void {
    this.onReplayGame();
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPropsItemInfo, [this.gameModel.isPropsGame()]);
  }
}

const barOf = (node: GameNode) => node.getComponent<PropsItemInfo>('PropsItemInfo');

/** On the board for five. */
export class FivePropsComponent extends PropsComponent {
  protected override readonly places = fivePlaces;
}

/** On the board for six. */
export class SixPropsComponent extends PropsComponent {
  protected override readonly places = sixPlaces;
}

registerComponent('PropsComponent', PropsComponent);
registerComponent('FivePropsComponent', FivePropsComponent);
registerComponent('SixPropsComponent', SixPropsComponent);
