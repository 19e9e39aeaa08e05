import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes, PlayerStates, Status, TeamDirectionState } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { instantiate, world } from '@/engine';
import { textOf } from '@/text';
import { TeamUpOfflineCtrl } from '../ctrl/TeamUpOfflineCtrl';
import { enterLocalMatch } from '../state/enterLocalMatch';
import type { LocalGameSetup } from '../state/GameInfoModel';
import type { ChangeState } from '../state/PlayerInfoModel';
import { noteRoll } from '../state/turn';
import type { Chess } from '../token/Chess';
import type { TeamDirection } from './TeamDirection';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player knows who is who: the game begins. */
    TeamDirectionDice: undefined;
    /** The player has read a hint, and rolls on. */
    TeamDirectionDiceHint: undefined;
  }
}

const { PS_PlayDice } = PlayerStates;
const { TEAM_CHESS_COUNT, MyLocalSeatID, LocalSavedData } = ConstDefine;

const BASE = -1;

/** By seat, where its tokens stand when the lesson begins: near the end of a game. */
const start = [
  [56, 56, 56, 44],
  [56, 56, 2, BASE],
  [56, 56, 56, 24],
  [56, 2, BASE, BASE],
];

/** All rolls, in their order, whoever makes them. None of them leaves a choice. */
const rolls = [6, 6, 4, 2, 6, 6, 4, 4, 6, 6];

/** After so many rolls the player's tokens stand with his partner's, and are all home. */
const Rolled = { together: 1, home: 2 };

const AUTO_ROLL = 0.5;

/** The game that follows the lesson. */
const realGame: LocalGameSetup = {
  gameType: GameTypes.GT_TeamUpLocal,
  playerNum: 4,
  color: 2,
  names: [1, 2, 3, 4].map((number) => `Player${number}`),
  teamCodes: [1, 2, 1, 2],
};

/** Teaches two against two by the end of a game, in which every roll is known. */
export class TeamDirectionCtl extends TeamUpOfflineCtrl {
  private rolled = 0;
  private hints: TeamDirection | null = null;

  override initMessage(): void {
    super.initMessage();
    MessageCenter.addListen(this, this.begin, MessageIDS.MsgID_TeamDirectionDice);
    MessageCenter.addListen(this, this.pointAtDie, MessageIDS.MsgID_TeamDirectionDiceHint);
  }

  override gameStart(): void {
    super.gameStart();
    // The first turn is there, and begins with the lesson.
    this.gamePanel.releaseStart();
    this.gamePanel.hideDice();
    this.localPlayerView.playerManagerCom?.hideDice(MyLocalSeatID);
    // It has been loaded with the board, and is here at once.
    ResourceLoader.loadRes('prefabs/TeamDirection', 'prefab', (_error, prefab) => {
      if (!prefab) return;
      const node = instantiate(prefab);
      world.canvas?.addChild(node);
      this.hints = node.getComponent<TeamDirection>('TeamDirection');
      this.hints?.stateUpdateHint(TeamDirectionState.Teammate);
    });
  }

  private begin(): void {
    const { checkerBoard, gamePanel, localPlayerView } = this;
    gamePanel.showDice(MyLocalSeatID);
    localPlayerView.playerManagerCom?.playDice(MyLocalSeatID);
    for (const [seat, places] of start.entries()) {
      for (const [index, place] of places.entries()) {
        const chess = checkerBoard.getChess(seat, index);
        if (!chess || place === BASE) continue;
        const isHome = place === this.gameModel.playerMaxGrid - 1;
        checkerBoard.updateChessStatus(seat, chess, isHome ? Status.Arrived : Status.Active, place);
        this.teamManager.chessArrivedSigns(checkerBoard, seat, chess);
      }
    }
  }

  private pointAtDie(): void {
    this.gamePanel.hideHintNode(true);
  }

  private tell(hint: TeamDirectionState): void {
    this.gamePanel.hideHintNode(false);
    this.hints?.stateUpdateHint(hint);
  }

  override onChangeState(change: ChangeState): void {
    super.onChangeState(change);
    if (change.state !== PS_PlayDice) return;
    const isOwn = this.gameModel.CurSeat === MyLocalSeatID;
    this.gamePanel.hideHintNode(isOwn && !this.hints?.isTalking);
    if (isOwn) return;
    // The others roll by themselves.
    this.gamePanel.enableDic(false);
    this.checkerBoard.scheduleOnce(() => this.onDiceClicked(), AUTO_ROLL);
  }

  override onDiceClicked(): void {
    const { gameModel } = this;
    noteRoll(gameModel, gameModel.CurSeat, rolls[this.rolled++] ?? 1);
    this.gamePanel.diceCom.throwDice();
  }

  override onMoveChessEnd(move: { seatId: number; chess: Chess }): void {
    super.onMoveChessEnd(move);
    if (this.rolled === Rolled.together) this.tell(TeamDirectionState.Cohere);
  }

  override onAllChessArrived(arrived: { playerIndex: number; chess: Chess }): void {
    super.onAllChessArrived(arrived);
    if (this.rolled === Rolled.home) this.tell(TeamDirectionState.Achieve);
    const team = this.playerModel.getPlayer(arrived.playerIndex)?.TeamCode ?? 0;
    if (this.checkerBoard.TeamCurStatusCount(Status.Arrived, team) === TEAM_CHESS_COUNT) this.praise();
  }

  private praise(): void {
    const text = (name: string) => textOf(`TeamUp_Guide.Common_Game_TeamUp_UserGuide_finish_${name}`);
    const message = {
      titleText: text('title'),
      DetailText: text('content'),
      yesText: textOf('Props_Guide.Game_Props_TopTitle_Great'),
      yesFinish: () => this.playerModel.ExitGame(playRealGame),
    };
    UIManager.getInstance().ShowWindow(windowID.WindowID_Direction, message, null, undefined, false);
  }

  override onExitGame(): void {
    this.quitReport('custom_game_quit');
    this.playerModel.ExitGame(() =>
      UIManager.getInstance().ShowWindow(windowID.WindowID_OfflineSelectPanel, GameTypes.GT_Local),
    );
  }
}

/** Remembered as if it had been set up by hand. */
function playRealGame(): void {
  const { LocalSelectModelItem, LocalTeamUpData } = LocalSavedData;
  enterLocalMatch(realGame);
  LocalManager.setString(LocalSelectModelItem, realGame.gameType);
  LocalManager.setString(LocalTeamUpData, JSON.stringify(realGame));
}
