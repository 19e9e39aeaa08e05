import { BoardPanel } from '@/match/board/BoardPanel';
import { towardsHouse } from '@/match/board/boardPlan';
import { Checkerboard } from '@/match/board/Checkerboard';
import { Die } from '@/match/dice/Die';
import { FiveGamePanel } from '@/match/panel/FiveGamePanel';
import { LocalPlayerView } from '@/match/seats/LocalPlayerView';

export default (
  <node name="SixGamePanel">
    <FiveGamePanel dicePrefab={Die()} middle={towardsHouse('six', 0, 0)} />
    <Checkerboard />
    <LocalPlayerView />
    <BoardPanel board="six" />
  </node>
);
