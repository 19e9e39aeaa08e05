import { link, Sprite } from '@/engine';
import { BoardPanel } from '@/match/board/BoardPanel';
import { towardsHouse } from '@/match/board/boardPlan';
import { Checkerboard } from '@/match/board/Checkerboard';
import { Die } from '@/match/dice/Die';
import { FiveGamePanel } from '@/match/panel/FiveGamePanel';
import { LocalPlayerView } from '@/match/seats/LocalPlayerView';

export default (
  <node name="SixGamePanel">
    <FiveGamePanel dicePrefab={Die()} middle={towardsHouse('six', 0, 0)} box={link('DiceBox', Sprite)} />
    <Checkerboard />
    <LocalPlayerView />
    <node name="DiceBox" width={84} height={84}>
      <Sprite frame="common/dicebox_blue" />
    </node>
    <BoardPanel board="six" />
  </node>
);
