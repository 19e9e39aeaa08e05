import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import type { Point } from '@/engine';
import type { Checkerboard } from './Checkerboard';
import type { MapGrid } from './MapGrid';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The seat on turn has gained experience at a place of the board. */
    ShowGetExpAni: [seat: number, place: Point, points: number];
  }
}

interface Experience {
  /** For each captured token. */
  kickChessExp?: number;
  /** For a token that comes home. */
  arrivedChessExp?: number;
}

const USUAL_POINTS = 2;

/** Tells what a seat has gained at a square, when it concerns this player. */
export function awardExperience(
  { gameModel }: Checkerboard,
  seat: number,
  square: MapGrid | undefined,
  reason: keyof Experience,
  times = 1,
): void {
  const { CurSeat } = gameModel;
  if (!square || (seat !== 0 && CurSeat !== 0)) return;
  const table = CommonCfgModel.getCommonDataByKey<Experience & { minimap?: Experience }>('LevelExp');
  const points = (gameModel.isMiniGame() ? table?.minimap : table)?.[reason] ?? USUAL_POINTS;
  MessageCenter.sendMessage(MessageIDS.MsgID_ShowGetExpAni, [CurSeat, square.MapPos, points * times]);
}
