import { BoardPanel } from '@/match/board/BoardPanel';
import { Checkerboard } from '@/match/board/Checkerboard';
import { Die } from '@/match/dice/Die';
import { GamePanel } from '@/match/panel/GamePanel';
import { LocalPlayerView } from '@/match/seats/LocalPlayerView';

export default (
  <node name="GamePanel">
    <GamePanel dicePrefab={Die()} />
    <Checkerboard />
    <LocalPlayerView />
    <BoardPanel board="classic" />
  </node>
);
