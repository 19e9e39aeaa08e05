import { link, Sprite } from '@/engine';
import { towardsHouse } from '@/match/board/boardPlan';
import { Die } from '@/match/dice/Die';
import { FiveGamePanel } from '@/match/panel/FiveGamePanel';
import { PanelParts } from '@/match/panel/PanelParts';

export default (
  <node name="FiveGamePanel">
    <FiveGamePanel dicePrefab={Die()} middle={towardsHouse('five', 0, 0)} box={link('DiceBox', Sprite)} />
    <node name="DiceBox" width={84} height={84}>
      <Sprite frame="common/dicebox_blue" />
    </node>
    <PanelParts board="five" />
  </node>
);
