/*
 * Builds the prefab of a large board's panel. FiveGamePanel gets its die, the middle of the board
 * and a link to the DiceBox node, whose frame it changes with the seat on turn.
 */
import { link, type Prefab, Sprite } from '@/engine';
import { towardsHouse } from '../board/boardPlan';
import { Die } from '../dice/Die';
import { BOX, FiveGamePanel } from './FiveGamePanel';
import { PanelParts } from './PanelParts';

/** The game panel of a board for five or six. */
export function LargePanel({ name, board }: { name: string; board: 'five' | 'six' }): Prefab {
  return (
    <node name={name}>
      <FiveGamePanel dicePrefab={Die()} middle={towardsHouse(board, 0, 0)} box={link('DiceBox', Sprite)} />
      <node name="DiceBox" width={BOX} height={BOX}>
        <Sprite frame="common/dicebox_blue" />
      </node>
      <PanelParts board={board} />
    </node>
  );
}
