import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import type { Point } from '@/engine';
import { experiencePoints } from '../state/experiencePoints';
import type { Checkerboard } from './Checkerboard';
import type { MapGrid } from './MapGrid';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The seat on turn has gained experience at a place of the board. */
    ShowGetExpAni: [seat: number, place: Point, points: number];
  }
}

/** Tells what a seat has gained at a square, when it concerns this player. */
export function awardExperience(
  { gameModel }: Checkerboard,
  seat: number,
  square: MapGrid | undefined,
  reason: 'kickChessExp' | 'arrivedChessExp',
  times = 1,
): void {
  const { CurSeat } = gameModel;
  if (!square || (seat !== 0 && CurSeat !== 0)) return;
  const points = experiencePoints()[reason] * times;
  MessageCenter.sendMessage(MessageIDS.MsgID_ShowGetExpAni, [CurSeat, square.MapPos, points]);
}
