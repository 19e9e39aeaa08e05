import { ConstDefine } from '@/core/const/ConstDefine';
import { PlayerStates } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';

// Who stands where in a result. Windows only show it.

/** One player of a result. */
export interface ResultLine {
  /** Absent when he has left the table. */
  player?: PlayerInfoItem;
  /** Number on the medal; absent without one. */
  place?: number;
  /** Key of what is said of him, or the coins that he has won. */
  verdict: string | number;
  /** Stands out: this player or his team, or who has won a game of many players at one device. */
  isMarked: boolean;
  /** On the second line of a pair, the team of both. */
  team?: number;
}

/** How a match has ended for this player; 'open' while he still plays. */
export type Outcome = 'won' | 'lost' | 'open';

const game = () => DataModelManager.getModel('GameInfoModel');
const roster = () => DataModelManager.getModel('PlayerInfoModel');

const WIN = 'label_text.Game_EndOrder_Win';
const LOSE = 'label_text.Game_EndOrder_Lose';
const PLAYING = 'label_text.Game_EndOrder_Playing';
const nth = (place: number) => `label_text.Game_EndOrder_${place}`;

/** The players of a local game in the order of places; who has left is not listed. */
export function localLines(): ResultLine[] {
  const { winID, loseID } = roster();
  return [...winID, ...loseID].flatMap((seat, index) => {
    const player = roster().getPlayer(seat);
    if (!player || player.playerState === PlayerStates.PS_Leave) return [];
    return { player, place: index + 1, verdict: nth(index + 1), isMarked: index === 0 };
  });
}

/** The team of a two-against-two game of which two have finished first. */
export function winningTeam(): number {
  const teams = roster().winID.map((seat) => roster().getPlayer(seat)?.TeamCode ?? 0);
  return teams.find((team, index) => teams.indexOf(team) < index) ?? 0;
}

/** The winning team before the other one. */
export function localTeamLines(): ResultLine[] {
  const winner = winningTeam();
  const players = roster().players();
  const pairs = [
    players.filter(({ TeamCode }) => TeamCode === winner),
    players.filter(({ TeamCode }) => TeamCode !== winner),
  ];
  return pairs.flatMap((pair, lost) =>
    pair.map((player, index) => ({
      player,
      verdict: lost ? LOSE : WIN,
      isMarked: !lost,
      team: index === 1 ? player.TeamCode : undefined,
    })),
  );
}

/** Those who have beaten the others before the game ended, and then the others. */
export function computerLines(): ResultLine[] {
  const { winID, loseID } = roster();
  const isDuel = winID.length === 1 && loseID.length === 1;
  return [...winID, ...loseID].map((seat, index) => ({
    player: roster().getPlayer(seat),
    place: index + 1,
    verdict: index >= winID.length ? LOSE : isDuel ? WIN : nth(index + 1),
    isMarked: seat === ConstDefine.MyLocalSeatID,
  }));
}

/** Whoever has finished before the end has won. */
export const computerOutcome = (): Outcome =>
  roster().winID.includes(ConstDefine.MyLocalSeatID) ? 'won' : 'lost';

/** The game server's states of a player whose match has been settled. */
const Settled = { won: 1, lost: 2, playing: 3 } as const;

/** The server's settlement of an online match. A room of friends plays without coins. */
export function onlineLines(): ResultLine[] {
  const { settleResult, playerNum } = game();
  const isFriends = game().isPrivateRoom();
  const isStakeTeam = game().isTeamUp() && !isFriends;
  const ownTeam = roster().GetSelfInfo()?.TeamCode;
  return Array.from({ length: settleResult.RankNum }, (_, index) => {
    const seat = roster().GetLocalSeatFrom(settleResult.SeatID[index] ?? 0, playerNum);
    const player = roster().getPlayer(seat);
    const isPlaying = settleResult.PlayerStatus[index] === Settled.playing;
    return {
      player,
      place: isStakeTeam || isPlaying ? undefined : index + 1,
      verdict: isPlaying ? PLAYING : isFriends ? placeOf(index) : stakeOf(index),
      isMarked: isStakeTeam ? player?.TeamCode === ownTeam : seat === ConstDefine.MyLocalSeatID,
      team: isStakeTeam && index % 2 === 1 ? player?.TeamCode : undefined,
    };
  });
}

/** The coins won: who has left, or could not pay for a capture, has lost his stake in whatever place. */
function stakeOf(index: number): number | string {
  const { PlayerStatus, Bean } = game().settleResult;
  return PlayerStatus[index] === Settled.won ? (Bean[index] ?? 0) : LOSE;
}

/** Among friends, whose room always has four seats. Who has left has lost in whatever place. */
function placeOf(index: number): string {
  const { PlayerStatus, RankNum } = game().settleResult;
  if (PlayerStatus[index] !== Settled.won) return LOSE;
  const isPair = DataModelManager.getModel('PrivateRoomModel').is2V2Type;
  return isPair || RankNum === ConstDefine.PLAYER_TWO ? WIN : nth(index + 1);
}

const { won, lost, playing } = Settled;
const outcomes: { readonly [status: number]: Outcome } = { [won]: 'won', [lost]: 'lost', [playing]: 'open' };

/** How the server has settled the match for this player. */
export function onlineOutcome(): Outcome {
  const { settleResult, playerNum } = game();
  const own = settleResult.SeatID.findIndex(
    (serverSeat) => roster().GetLocalSeatFrom(serverSeat, playerNum) === ConstDefine.MyLocalSeatID,
  );
  return outcomes[settleResult.PlayerStatus[own] ?? playing] ?? 'open';
}
