import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes, PlayerStates, Status } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { resources, Sprite } from '@/engine';
import { textOf } from '@/text';
import { isSeatHome } from '../board/arrivals';
import type { Checkerboard } from '../board/Checkerboard';
import type { TurnChange } from '../ctrl/GameCtrl';
import { type Offering, offerRoll } from '../ctrl/offerRoll';
import { seatColour } from '../state/seatColour';
import { endDoubling } from '../state/turn';
import type { Chess } from '../token/Chess';

const { TEAM_CHESS_COUNT, DiceCountByTakeOff } = ConstDefine;

/** The rules of the match that the team rules belong to. */
interface TeamRules extends Offering {
  gameOver(): void;
}

/** What two against two changes: partners finish together, and whoever is home plays for the other. */
export class TeamManager {
  private readonly playerModel = DataModelManager.getModel('PlayerInfoModel');
  private readonly gameModel = DataModelManager.getModel('GameInfoModel');

  constructor(private readonly gameCtrl: TeamRules) {}

  // Whose tokens are played

  /** The seat whose tokens a seat plays: its own, or its partner's when all of them are home. */
  isTeammatePlayerSeatId(board: Checkerboard | null | undefined, seat: number): number {
    if (!board || !isSeatHome(board, seat)) return seat;
    return this.playerModel.getTeamPlayer(seat)?.seatId ?? (seat + 2) % 4;
  }

  /** Offers a roll to the seat on turn, or passes the turn when it moves nothing. */
  playDiceResult(roll: number, isTakeOffRoll = roll === DiceCountByTakeOff): void {
    const board = this.gameCtrl.checkerBoard;
    offerRoll(this.gameCtrl, this.isTeammatePlayerSeatId(board, this.gameModel.CurSeat), isTakeOffRoll);
  }

  /** A partner whose token was played waits for his own turn again. */
  releasePartner({ ChessPlayerIndex: owner }: Chess): void {
    if (owner !== this.gameModel.CurSeat) this.playerModel.notePlayerState(owner, PlayerStates.PS_Wait);
  }

  /** Passes the turn on: everybody keeps his turns until a team has won. Absent when it is over. */
  nextTurn(): TurnChange | undefined {
    const { gameModel, playerModel } = this;
    playerModel.ShowGoldPointAni = false;
    playerModel.Shown = false;
    endDoubling(gameModel);
    if (playerModel.winID.length >= gameModel.playerNum) return undefined;
    const preSeatId = gameModel.CurSeat;
    const localSeatId = (preSeatId + 1) % gameModel.playerNum;
    if (localSeatId === 0) playerModel.GameRound++;
    return { localSeatId, preSeatId };
  }

  // Tokens and seats that are home

  initChessArrivedSign({ playerChess }: Checkerboard): void {
    for (const sign of playerChess?.arrivedSigns.flat() ?? []) if (sign) sign.active = false;
  }

  /** Marks the place of a token that has come home. */
  chessArrivedSigns({ playerChess }: Checkerboard, seat: number, chess: Chess): void {
    if (chess.GridIndex !== this.gameModel.playerMaxGrid - 1) return;
    const sign = playerChess?.arrivedSigns[seat]?.[chess.SelfIndex];
    const sprite = sign?.getComponent(Sprite);
    if (!sign || !sprite || sign.activeInTree) return;
    sign.active = true;
    sprite.spriteFrame = resources.findFrame(`match/img_arrive_${seatColour(seat)}_small_playing`);
  }

  /** Shows that a seat needs its base no longer. */
  onPlayerFinishedGame(_view: unknown, { playerChess }: Checkerboard, seat: number): void {
    playerChess?.updatePlayerStateImage(seat, `img_arrive_${seatColour(seat)}_playing`);
    for (const sign of playerChess?.arrivedSigns[seat] ?? []) if (sign) sign.active = false;
    MessageCenter.sendMessage(MessageIDS.MsgID_HideStartPoint, seat, false);
  }

  /** All tokens of a seat are home: its team has won, or it goes on for its partner. */
  onAllChessArrived(seat: number, board: Checkerboard, view?: unknown): void {
    this.playerModel.CanContinueDice = false;
    this.onPlayerFinishedGame(view, board, seat);
    const player = this.playerModel.getPlayer(seat);
    if (player) this.playerModel.winID.push(player.playerId);
    this.computerGameOver(seat, board);
  }

  computerGameOver(seat: number, board: Checkerboard): void {
    const { playerModel, gameModel } = this;
    const { CurSeat } = gameModel;
    const isTutorial = gameModel.gameType === GameTypes.GT_TeamGide;
    const team = playerModel.getPlayer(seat)?.TeamCode ?? 0;
    if (board.TeamCurStatusCount(Status.Arrived, team) !== TEAM_CHESS_COUNT) {
      if (!isTutorial) {
        const text = textOf('Tips.Tips_Game_TeamUp_HelpTeammate');
        MessageCenter.sendMessage(MessageIDS.MsgID_ShowChatText, [CurSeat, text, true]);
      }
      playerModel.CanContinueDice = true;
      return;
    }
    playerModel.setPlayerState(CurSeat, PlayerStates.PS_Win);
    for (const { TeamCode, playerId } of playerModel.players()) {
      if (TeamCode === team && !playerModel.winID.includes(playerId)) playerModel.winID.push(playerId);
    }
    if (isTutorial) return;
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPlayerShowPropsIcon, [0, seat]);
    this.gameCtrl.gameOver();
  }

  // Restoring and leaving

  /** Shows on a restored board what has come home. */
  onRconnectInfo(): void {
    const board = this.gameCtrl.checkerBoard;
    for (let seat = 0; seat < this.gameModel.playerMaxCount; seat++) {
      if (isSeatHome(board, seat)) this.onPlayerFinishedGame(null, board, seat);
      else for (const chess of board.getPlayerChess(seat)) this.chessArrivedSigns(board, seat, chess);
    }
  }

  /** Leaves a room whose match has not started; a partner who came for this player's sake is thought of first. */
  onExitGame(): void {
    const leave = () =>
      this.playerModel.ExitGame(() =>
        UIManager.getInstance().ShowWindow(windowID.WindowID_OnlineSelectPanel),
      );
    if (!this.gameModel.Join2v2Info.isComeInFriend) {
      leave();
      return;
    }
    UIManager.getInstance().ShowWindow(windowID.WindowID_AutoAlert, {
      title: textOf('TeamUp2V2.Teamup_choose_join_leave_title'),
      msg: textOf('TeamUp2V2.Teamup_choose_join_leave_content'),
      confirmEvent: leave,
    });
  }
}
