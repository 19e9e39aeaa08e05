import { Die } from '@/match/dice/Die';
import { GamePanel } from '@/match/panel/GamePanel';
import { PanelParts } from '@/match/panel/PanelParts';

export default (
  <node name="GamePanel">
    <GamePanel dicePrefab={Die()} />
    <PanelParts board="classic" />
  </node>
);
