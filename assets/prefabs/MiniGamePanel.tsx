import { link } from '@/engine';
import { Die } from '@/match/dice/Die';
import { MiniGamePanel } from '@/match/panel/MiniGamePanel';
import { PanelParts } from '@/match/panel/PanelParts';
import { PlayerStar } from '@/match/panel/PlayerStar';
import { StarBoxes } from '@/match/panel/StarBoxes';

export default (
  <node name="MiniGamePanel">
    <MiniGamePanel dicePrefab={Die()} stars={link('playerStar', PlayerStar)} effects={link('effectsLayer')} />
    <PanelParts board="small" />
    <StarBoxes />
    <node name="effectsLayer" zIndex={900} />
  </node>
);
