import type { ExperiencePoints } from '@/protocol/experience';
import * as so from '@/protocol/logic';
import { newToken } from '../accounts/vouchers';
import type { Holdings } from './Bank';
import type { House } from './House';
import { type Message, matchNotice } from './Message';
import { isContest, isHome, type Match } from './match';
import { tails } from './notices';

/** How a match has ended for a seat. */
export const Status = { won: 1, lost: 2, plays: 3 } as const;

/** What a seat gets out of a match. */
export interface Result {
  seat: number;
  status: number;
  /** Coins won; below 0 those lost. */
  coins: number;
  /** Matches won in a row, with this one. */
  streak: number;
  /** With it the player gets coins for a video; empty where nobody has staked any. */
  token: string;
  /** Experience before the match, and what it adds. */
  before: number;
  gain: number;
}

/** Most captures and tokens at home that a device is believed. */
const most = { captured: 12, home: 4 };

const forTokens = (points: ExperiencePoints, captures: number, home: number) =>
  captures * points.kickChessExp + home * points.arrivedChessExp;

/** By place. */
const forWins = (points: ExperiencePoints, players: number) =>
  players > 2 ? [points.winForFourPlayerFirst, points.winForFourPlayerSecond] : [points.winForTwoPlayer];

/** The experience of a game against the computer, as its player's device tells of it. */
export function experienceOf(
  points: ExperiencePoints,
  players: number,
  place: number,
  captures: number,
  home: number,
): number {
  const believed = (told: number, limit: number) => Math.min(Math.max(told, 0), limit);
  const earned = forTokens(points, believed(captures, most.captured), believed(home, most.home));
  return earned > 0 ? earned + (forWins(points, players)[place] ?? 0) : 0;
}

const homeOf = (match: Match, seat: number): number =>
  match.seats[seat]?.tokens.filter((at) => isHome(match, at)).length ?? 0;

const playersIn = ({ seats }: Match): number => seats.filter(({ state }) => state !== 'empty').length;

/** Players at the table who get a prize. */
export const prizeWinners = (match: Match): number =>
  match.variant.hasTeams || playersIn(match) > 2 ? 2 : 1;

/** What a place earns. Without a prize the seat has lost its stake. */
export function resultOf(
  match: Match,
  seat: number,
  place: number,
  prize: number | undefined,
  stake: number,
  had: Holdings,
  pointsOf: House['pointsOf'],
): Result {
  const { variant } = match;
  const points = pointsOf(variant.stars !== undefined);
  const { captures = 0 } = match.seats[seat] ?? {};
  const home = homeOf(match, seat);
  const isWinner = prize !== undefined;
  const counts = isWinner && isContest(match, seat);
  const { winForTeamUp } = points;
  const wins = variant.hasTeams ? [winForTeamUp, winForTeamUp] : forWins(points, playersIn(match));
  const hasPlayed = captures + home > 0 || variant.hasTeams;
  const forPlace = counts && hasPlayed && !variant.stars ? (wins[place] ?? 0) : 0;
  return {
    seat,
    status: isWinner ? Status.won : Status.lost,
    coins: prize ?? -stake,
    token: stake > 0 ? newToken() : '',
    streak: isWinner ? had.streak + Number(counts) : 0,
    before: had.experience,
    gain: forTokens(points, captures, home) + forPlace,
  };
}

/** The end of a match, by place. The token lets a player watch a video for coins. */
export function settlement(
  match: Match,
  results: readonly Result[],
  token: string,
  levelOf: (experience: number) => number,
): Message {
  const rows = results.map(({ seat, streak, before, gain }) => {
    const { captures = 0, losses = 0 } = match.seats[seat] ?? {};
    const old = levelOf(before);
    const now = levelOf(before + gain);
    return tails.reserve(
      streak,
      before,
      gain,
      old,
      now > old ? now : 0,
      captures,
      losses,
      homeOf(match, seat),
    );
  });
  return matchNotice(so.TARVO_MSG_NOTIFY_TYPE.CMD_NOTIFY_SETTLE_RESULT, so.TCMD_NOTIFY_SETTLE_RESULT, {
    SeatID: results.map(({ seat }) => seat),
    PlayerStatus: results.map(({ status }) => status),
    FinishPlaneNum: results.map(({ seat }) => homeOf(match, seat)),
    Bean: results.map(({ coins }) => coins),
    TLVInfo: [...rows, tails.token(token)],
  });
}
