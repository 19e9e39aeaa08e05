import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { Status } from '@/core/const/PublicEnum';
import type { Checkerboard } from '@/match/board/Checkerboard';

/** Knows by itself when a match is over, and who takes which place. */
export class Finish {
  /** Seats whose tokens are all home, in their order. */
  private readonly seats: number[] = [];

  /** Looks who has come home since the last time. */
  note(board: Checkerboard): void {
    for (const { seatId } of board.playerModel.players()) {
      const isHome = board.getPlayerChess(seatId).every((chess) => chess.CurrentStatus === Status.Arrived);
      if (isHome && !this.seats.includes(seatId)) this.seats.push(seatId);
    }
  }

  isOver({ gameModel, playerModel }: Checkerboard): boolean {
    const { seats } = this;
    const players = playerModel.players();
    if (gameModel.isTeamUp()) return seats.some((seat) => seats.includes((seat + 2) % 4));
    if (gameModel.isComputerGame()) return seats.includes(0) || seats.length >= players.length / 2;
    const persons = players.filter(({ playerType }) => playerType === PLAYER_TYPE.PT_NORMAL);
    const playing = players.length - playerModel.leaveID.length - seats.length;
    return playing <= 1 || persons.every(({ seatId }) => seats.includes(seatId));
  }

  /** What is wrong with the end of a match. */
  judge(board: Checkerboard): string[] {
    const { playerModel, gameModel } = board;
    const faults: string[] = [];
    this.note(board);
    if (!this.isOver(board)) faults.push(`the match has ended with ${this.seats} home`);
    const placed = [...playerModel.winID, ...playerModel.loseID];
    if (new Set(placed).size !== placed.length) faults.push(`places given twice: ${placed}`);
    if (!gameModel.isTeamUp()) {
      const places = this.places(board);
      if (placed.join() !== places.join()) faults.push(`the places went to ${placed}, not ${places}`);
      const ranks = places.map((seat) => playerModel.getPlayer(seat)?.rank);
      const expected = places.map((seat, place) => (playerModel.leaveID.includes(seat) ? -1 : place));
      if (ranks.join() !== expected.join()) faults.push(`ranks ${ranks}`);
    }
    const home = board.playerChess?.playerChess
      .flat()
      .filter((chess) => chess.CurrentStatus === Status.Arrived);
    const arrived = playerModel.players().reduce((sum, { arrivedCount }) => sum + arrivedCount, 0);
    if (arrived !== home?.length) faults.push(`${home?.length} tokens are home, ${arrived} were counted`);
    return faults;
  }

  /** First who has finished, then the others as they sit, at last who has left, the latest first. */
  private places({ playerModel }: Checkerboard): number[] {
    const { leaveID } = playerModel;
    const others = playerModel.players().map(({ seatId }) => seatId);
    const unplaced = others.filter((seat) => !this.seats.includes(seat) && !leaveID.includes(seat));
    return [...this.seats, ...unplaced, ...[...leaveID].reverse()];
  }
}
