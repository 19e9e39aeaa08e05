import { PlayerReconnecStatus, PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { hasTurn, type SeatSnapshot } from '../board/records';
import { exists } from '../state/exists';
import { PlayerInfoItem } from '../state/PlayerInfoItem';
import { endMatch } from '../state/turn';
import type { SeatManager } from './SeatManager';

/** What the server tells of a player besides his tokens. */
export interface ReplayedPlayer extends SeatSnapshot {
  serverSeat?: number;
  NickName?: string;
  HeadUrl?: string;
  HasPresent?: number;
  RecDoublePropsSwitch?: number;
  RecControlDiceSwitch?: number;
  KickCount?: number;
  BeKickedCount?: number;
  nAccountType?: number;
  nClientType?: number;
  dwPlayerUin?: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player of a seat is ready for another game. */
    NotifyUserReady: number;
  }
}

/** Seats the players as the server's replay of a match describes them. */
export function seatReplay(manager: SeatManager, records: readonly ReplayedPlayer[]): void {
  if (records.length === 0) {
    MessageCenter.sendMessage(MessageIDS.MsgID_ClearTable, undefined, false);
    return;
  }
  const game = DataModelManager.getModel('GameInfoModel');
  const roster = DataModelManager.getModel('PlayerInfoModel');
  manager.hideAll();
  for (const [index, record] of records.entries()) {
    const { PlayerStatus, localSeatID, serverSeat = index } = record;
    const seat = localSeatID ?? roster.GetLocalSeatFrom(index, game.playerNum);
    if (!exists('seat', seat, game.playerMaxCount)) continue;
    const known = roster.getPlayer(seat);
    if (PlayerStatus < PlayerReconnecStatus.PS_SitDown) {
      if (known) manager.removePlayer(known);
      continue;
    }
    const player = known ?? newPlayer(seat, serverSeat, record);
    roster.playerInfoItemList[seat] = player;
    takeRecord(player, record);
    // Until the seat's next change of state the server's number stands for it; a player who has left stays so.
    const hasLeft = PlayerStatus === PlayerReconnecStatus.PS_Leave;
    roster.notePlayerState(seat, hasLeft ? PlayerStates.PS_Leave : PlayerStatus);
    if (!hasLeft) manager.onAddPlayer([seat]);
    const isWatching = seat === 0 && PlayerStatus === PlayerReconnecStatus.PS_Watching_Win;
    if (isWatching && hasTurn(game.gameStatus)) {
      endMatch(game);
      game.isWatchingWin = true;
      // Who was away when he won sees his result first.
      if (game.ShowGameOver) MessageCenter.sendMessage(MessageIDS.MsgID_InitRestartBtn);
    }
    if (player.isReady) MessageCenter.sendMessage(MessageIDS.MsgID_NotifyUserReady, seat);
  }
}

function newPlayer(seat: number, serverSeat: number, record: ReplayedPlayer): PlayerInfoItem {
  const player = new PlayerInfoItem(seat, serverSeat);
  player.nickName = record.NickName ?? '';
  player.headUrl = record.HeadUrl ?? '';
  player.AccountType = record.nAccountType ?? 0;
  player.ClientType = record.nClientType ?? 0;
  player.playerUin = record.dwPlayerUin ?? 0;
  return player;
}

function takeRecord(player: PlayerInfoItem, record: ReplayedPlayer): void {
  const { PlayerStatus } = record;
  player.isReady = PlayerStatus === PlayerReconnecStatus.PS_Ready;
  player.hasLeft = PlayerStatus === PlayerReconnecStatus.PS_Leave_TeamUp;
  player.rank = record.Rank ?? -1;
  player.RecDoublePropsSwitch = record.RecDoublePropsSwitch || -1;
  player.RecControlDiceSwitch = record.RecControlDiceSwitch || -1;
  player.HasPresent = record.HasPresent ?? 0;
  player.KickCount = record.KickCount ?? 0;
  player.BeKickedCount = record.BeKickedCount ?? 0;
}
