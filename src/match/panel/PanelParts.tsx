/*
 * Gathers what the panels share. The fragment makes no node of its own, so the components land on
 * the panel's node, where GamePanel looks for Checkerboard and LocalPlayerView.
 */
import type { BoardName } from '@/core/const/gameModes';
import { BoardPanel } from '../board/BoardPanel';
import { Checkerboard } from '../board/Checkerboard';
import { WithBoard } from '../scene/WithBoard';
import { LocalPlayerView } from '../seats/LocalPlayerView';
import { ItemTips } from './ItemTips';
import { LuckyBoxAward } from './LuckyBoxAward';
import { TesterTool } from './TesterTool';

/** What works beside every game panel, and the board that it holds. */
export function PanelParts({ board }: { board: BoardName }) {
  return (
    <>
      <WithBoard />
      <Checkerboard />
      <LocalPlayerView />
      <ItemTips />
      <LuckyBoxAward />
      <TesterTool />
      <BoardPanel board={board} />
    </>
  );
}
