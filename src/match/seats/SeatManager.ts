import { ConstDefine } from '@/core/const/ConstDefine';
import { PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UITool } from '@/core/util/UITool';
import { application, Component, instantiate, type Prefab, world } from '@/engine';
import type { SeatSnapshot } from '../board/records';
import type { SeatManagerView } from '../ctrl/partners';
import type { CheckboardPanel } from '../scene/CheckboardPanel';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { colourIndex, seatColour } from '../state/seatColour';
import { tableLayout } from '../state/tableLayout';
import { seatReplay } from './replay';
import { SeatView } from './SeatView';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A player has left his seat. */
    RemovePlayer: number;
    /** Everybody but this player has left. */
    ClearTable: undefined;
  }
}

const { PS_Win, PS_Leave } = PlayerStates;

/** The players around the board: who sits where, in which colour, and whose turn it is. */
export abstract class SeatManager extends Component implements SeatManagerView {
  /** By local seat. A view is made when its seat is first taken, and only hidden afterwards. */
  playerObjList: (SeatView | undefined)[] = [];

  protected readonly playerModel = DataModelManager.getModel('PlayerInfoModel');
  protected readonly gameModel = DataModelManager.getModel('GameInfoModel');

  /** The bars around the board. */
  protected hud: CheckboardPanel | null = null;

  /** The view for a seat. */
  protected abstract prefabOf(seat: number): Prefab;
  /** Turns what a player across the device has to read. */
  protected abstract turnToPlayer(seat: number, view: SeatView): void;

  override onLoad(): void {
    application.on('resize', this.placeSeats, this);
    this.placeSeats();
    this.hud = world.canvas && UITool.SearchComp(world.canvas, 'CheckboardPanel', 'CheckboardPanel');
    // The server may be faster than the frames.
    if (this.gameModel.isOnlineGame()) this.seatAll();
    else this.initOfflinePlayer();
    MessageCenter.addListen(this, this.onAddPlayer, MessageIDS.MsgID_AddPlayerInfo);
    MessageCenter.addListen(this, this.onPlayerExit, MessageIDS.MsgID_RemovePlayer);
    MessageCenter.addListen(this, this.onUpdatePlayerView, MessageIDS.MsgID_UpdatePlayerView);
    MessageCenter.addListen(this, this.onInitFriendRoomPlayer, MessageIDS.MsgID_InitFriendRoomPlayer);
    MessageCenter.addListen(this, this.onGameOver, MessageIDS.MsgID_Settle);
    MessageCenter.addListen(this, this.onClearTable, MessageIDS.MsgID_ClearTable);
    MessageCenter.addListen(this, this.emptySeats, MessageIDS.MsgID_ChangePlay);
    MessageCenter.addListen(this, this.seatAll, MessageIDS.MsgID_OnlineGameStart);
  }

  // Sitting down and leaving

  /** Shows the players of a local game at their seats. */
  initOfflinePlayer(): void {
    const { gameModel, playerModel } = this;
    for (const player of playerModel.players()) {
      if (player.playerState === PS_Leave) continue;
      const view = this.seat(player);
      if (gameModel.isOfflineGame()) this.turnToPlayer(player.seatId, view);
    }
    this.onUpdatePlayerView(gameModel.playerColor - 1);
    this.initRemoveButton();
  }

  /** People at one device may go on without one of them, as long as two are left. */
  private initRemoveButton(): void {
    const { gameModel, playerModel } = this;
    const playing = playerModel
      .players()
      .filter(({ playerState }) => playerState !== PS_Leave && playerState !== PS_Win);
    if (!this.hud) return;
    this.hud._removeBtn.active = gameModel.isOfflineGame() && !gameModel.isTeamUp() && playing.length > 2;
  }

  onAddPlayer([seat]: readonly [seat: number]): void {
    const player = this.playerModel.getPlayer(seat);
    if (player) this.seat(player);
  }

  /** Shows a player at his place. */
  protected seat(player: PlayerInfoItem): SeatView {
    const { seatId } = player;
    const view = this.playerObjList[seatId] ?? this.addPlayer(seatId);
    view.node.active = true;
    view.init(player);
    return view;
  }

  private addPlayer(seat: number): SeatView {
    const node = instantiate(this.prefabOf(seat));
    this.node.addChild(node);
    const view = node.part(SeatView);
    this.playerObjList[seat] = view;
    this.placeSeats();
    view.updateView(ConstDefine.PlayerColor.indexOf(seatColour(seat)));
    return view;
  }

  private placeSeats(): void {
    const { seat: scale, places } = tableLayout();
    this.node.scale = scale;
    for (const [seat, { x, y }] of places.entries()) {
      this.playerObjList[seat]?.node.setPosition(x / scale, y / scale);
    }
  }

  onPlayerExit(seat: number): void {
    const view = this.viewOf(seat);
    if (view) view.node.active = false;
  }

  /** Everybody but this player leaves. */
  onClearTable(): void {
    for (const player of this.playerModel.players()) {
      if (player.seatId > 0 && player.playerState !== PS_Leave) this.removePlayer(player);
    }
  }

  /** Notes that a player has left, and tells it. */
  removePlayer({ seatId }: PlayerInfoItem): void {
    this.playerModel.noteLeft(seatId);
    MessageCenter.sendMessage(MessageIDS.MsgID_RemovePlayer, seatId, false);
  }

  /** Seats the players of a match that the server has replayed. */
  onReconnect(records: readonly SeatSnapshot[]): void {
    seatReplay(this, records);
  }

  /** Before another match the player sits alone. Who was here comes back when he is ready, or when it begins. */
  emptySeats(): void {
    for (const [seat, view] of this.playerObjList.entries()) {
      view?.showTurn(false);
      if (seat !== ConstDefine.MyLocalSeatID) this.onPlayerExit(seat);
    }
  }

  /** Shows whoever plays and is not to be seen yet. */
  private seatAll(): void {
    for (const player of this.playerModel.players()) {
      if (player.playerState !== PS_Leave) this.showAgain(player);
    }
  }

  protected showAgain(player: PlayerInfoItem): void {
    if (!this.viewOf(player.seatId)?.node.active) this.seat(player);
  }

  hideAll(): void {
    for (const view of this.playerObjList) if (view) view.node.active = false;
  }

  /** The view of a seat that somebody has taken. */
  protected viewOf(seat: number): SeatView | undefined {
    return this.playerObjList[seat];
  }

  // Colours

  /** Gives the seats the colours of the match. */
  onUpdatePlayerView(first: number): void {
    for (const [seat, view] of this.playerObjList.entries()) {
      view?.updateView(colourIndex(seat, first));
    }
  }

  /** Friends who wait for each other: the colours go on from that of seat 0, and free seats are empty. */
  onInitFriendRoomPlayer(colour: number): void {
    this.onUpdatePlayerView(colour - 1);
    for (const [seat, view] of this.playerObjList.entries()) {
      if (view && !this.playerModel.getPlayer(seat)) view.node.active = false;
    }
  }

  // Turns

  /** Marks a seat as the one on turn. */
  playDice(seat: number): void {
    for (const [other, view] of this.playerObjList.entries()) view?.showTurn(other === seat);
  }

  /** Ends the mark of a seat. */
  hideDice(seat: number): void {
    this.viewOf(seat)?.showTurn(false);
  }

  onGameOver(): void {
    if (!this.gameModel.isOnlineGame()) for (const view of this.playerObjList) view?.showTurn(false);
  }

  // Only seats with a dice box have these.

  addRecodeDice(_seat: number, _point: number): void {}
  resetFillRange(_seat: number, _kind: 'cast' | 'move'): void {}
  setFillRange(_seat: number, _part: number): void {}
  getRecordDice(_seat: number): number[] {
    return [];
  }
  hidePlayerReady(): void {}
  initTeamSign(): void {}
}
