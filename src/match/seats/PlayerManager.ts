import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { type Prefab, registerComponent, resources } from '@/engine';
import { isFar } from '../state/sides';
import { Player } from './Player';
import { SeatManager } from './SeatManager';
import type { SeatView } from './SeatView';
import { type TableTalk, tell } from './tableTalk';

/** The seats of the boards for four. */
export class PlayerManager extends SeatManager {
  /** For the far and the near row. */
  topPlayerPrefab!: Prefab;
  bottomPlayerPrefab!: Prefab;

  override onLoad(): void {
    super.onLoad();
    MessageCenter.addListen(this, this.InitPlayerDiceBg, MessageIDS.MsgID_UpdatePlayerDiceSize);
    MessageCenter.addListen(this, this.onPlayerReady, MessageIDS.MsgID_NotifyUserReady);
    MessageCenter.addListen(this, this.onNotifyChat, MessageIDS.MsgID_NotifyChat);
  }

  protected prefabOf(seat: number): Prefab {
    return isFar(seat) ? this.topPlayerPrefab : this.bottomPlayerPrefab;
  }

  protected turnToPlayer(seat: number, view: SeatView): void {
    if (!isFar(seat) || !(view instanceof Player)) return;
    view._PlayerName1.rotation = 180;
    view._PlayerIcon.rotation = 180;
  }

  private player(seat: number): Player | undefined {
    const view = this.playerObjList[seat];
    return view instanceof Player ? view : undefined;
  }

  // Dice box, ring and rolls

  override playDice(seat: number): void {
    super.playDice(seat);
    for (const other of this.playerObjList.keys()) {
      if (other !== seat) this.player(other)?.showDice.ResetData();
    }
    this.resetFillRange(seat, 'cast');
  }

  override hideDice(seat: number): void {
    super.hideDice(seat);
    this.player(seat)?.showDice.ResetData();
  }

  /** Records a roll beside its seat. */
  override addRecodeDice(seat: number, point: number): void {
    const face = resources.findFrame(`dice/dice_small_${point}`);
    if (face) this.player(seat)?.showDice.SetShowSprite(point, face);
  }

  override getRecordDice(seat: number): number[] {
    return [...(this.player(seat)?.showDice.recordDicecounts ?? [])];
  }

  /** Starts the time that a seat has to roll, or to move. */
  override resetFillRange(seat: number, kind: 'cast' | 'move'): void {
    this.player(seat)?.showDice.ResetFillRange(kind);
  }

  /** Shows how much of its time a seat has left, from 0 to 1. */
  override setFillRange(seat: number, part: number): void {
    const ring = this.player(seat)?.showDice.showSprite;
    if (ring) ring.fillRange = part;
  }

  /** The dice of a seat need a wide box, or a narrow one. */
  InitPlayerDiceBg([seat, isWide]: readonly [seat: number, isWide: boolean]): void {
    this.player(seat)?.ChangeDiceBgSize(isWide);
  }

  /** The settlement of an online match has brought this player experience. */
  override onGameOver(): void {
    super.onGameOver();
    if (this.gameModel.isOnlineGame()) this.player(ConstDefine.MyLocalSeatID)?.updatePlayerInfo();
  }

  // Marks

  onPlayerReady(seat: number): void {
    const player = this.playerModel.getPlayer(seat);
    if (player) this.showAgain(player);
    const view = this.player(seat);
    if (!view) return;
    view._Ready.active = view.playerInfo?.isReady ?? true;
    // The last match may have brought him a new level.
    view.updatePlayerInfo();
  }

  override hidePlayerReady(): void {
    for (const seat of this.playerObjList.keys()) {
      const view = this.player(seat);
      if (view) view._Ready.active = false;
    }
  }

  /** Shows who plays together. */
  override initTeamSign(): void {
    for (const player of this.playerModel.players()) {
      player.TeamCode = this.gameModel.teamCodes[player.SeverSeatId] ?? 0;
      this.player(player.seatId)?.showTeam(player.TeamCode);
    }
  }

  /** Somebody at the table says something. */
  onNotifyChat(talk: TableTalk): void {
    if (this.playerModel.getPlayer(talk.localSeatId)) tell(talk);
  }
}

registerComponent('PlayerManager', PlayerManager);
