import { GameTypes, PlayerStates, Status } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import type { OfflineCtrl } from '@/match/ctrl/OfflineCtrl';
import type { LocalGameSetup } from '@/match/state/GameInfoModel';
import { PlayerInfoItem } from '@/match/state/PlayerInfoItem';
import type { Chess } from '@/match/token/Chess';
import { touch, until, wait } from '../harness';
import '@/models';

export const game = DataModelManager.getModel('GameInfoModel');
export const roster = DataModelManager.getModel('PlayerInfoModel');
export const rules = () => game.gameCtrl as OfflineCtrl;
export const board = () => rules().checkerBoard;
export const dice = () => rules().gamePanel.diceCom;

/** Goes into a local match as the set-up windows do, and waits for its first turn. */
export async function openMatch(setup: Partial<LocalGameSetup> & { playerNum: number }): Promise<void> {
  roster.InitModel();
  roster.playerInfoItemList = [];
  game.gameInfo = {
    gameType: GameTypes.GT_Local,
    color: 2,
    names: ['Priya', 'Lucas', 'Amira', 'Chen', 'Rosa', 'Kofi'].slice(0, setup.playerNum),
    ...setup,
  };
  roster.InitOfflinePlayerInfo();
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name);
  const { PS_PlayDice } = PlayerStates;
  await until(() => roster.getPlayerState(0) === PS_PlayDice && rules().gamePanel.resetDiceSeatId === 0);
}

/** Puts tokens on a seat's path, or home. */
export function place(seat: number, ...indexes: number[]): void {
  for (const [token, index] of indexes.entries()) {
    const chess = board().getChess(seat, token) as Chess;
    board().squareOf(chess)?.DeleteChess(chess);
    const status = index === game.playerMaxGrid - 1 ? Status.Arrived : Status.Active;
    board().updateChessStatus(seat, chess, status, index);
  }
}

/** Where a seat's tokens are: path indexes, and -1 for the base. */
export const places = (seat: number) =>
  board()
    .getPlayerChess(seat)
    .map((chess) => (chess.CurrentStatus === Status.Inactive ? -1 : chess.GridIndex));

/** The seat that may touch the die; absent while nobody may. */
export const canRoll = () =>
  dice().node.activeInTree && dice().throwBtn.interactable ? game.CurSeat : undefined;

/** The tokens of a seat that can be chosen. */
export const choices = (seat: number) =>
  board()
    .getPlayerChess(seat)
    .filter((chess) => chess.button.interactable)
    .map((chess) => chess.SelfIndex);

/** Touches the die as soon as a seat may, lets it show this face, and waits until it lies still. */
export async function roll(seat: number, face: number): Promise<void> {
  await until(() => canRoll() === seat);
  game.GMDiceCount = face;
  await touch(dice().throwBtn.node);
  game.GMDiceCount = 0;
  await wait(0.92);
}

export async function choose(seat: number, token: number): Promise<void> {
  await touch((board().getChess(seat, token) as Chess).node);
}

/** Ends an online match in which places go by seat. */
export function settle(gameType: GameTypes, PlayerStatus: number[], sceneId = 0): void {
  const seats = PlayerStatus.map((_, index) => index);
  // A room of friends has four seats, whoever has come.
  const playerNum = sceneId ? 4 : seats.length;
  Object.assign(game, { gameType, sceneId, playerNum, mySeatId: 0 });
  const Bean = [950, 500, 0, 0];
  Object.assign(game.settleResult, { RankNum: seats.length, SeatID: seats, PlayerStatus, Bean });
  roster.playerInfoItemList = [];
  for (const index of seats) {
    const seat = roster.GetLocalSeatFrom(index, playerNum);
    const player = new PlayerInfoItem(seat, index);
    Object.assign(player, {
      nickName: `Player${index}`,
      playerUin: 100 + index,
      TeamCode: index < 2 ? 1 : 2,
    });
    roster.playerInfoItemList[seat] = player;
  }
}
