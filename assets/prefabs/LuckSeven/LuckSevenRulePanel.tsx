import { LuckSevenRulePanel } from '@/lobby/activities/LuckSevenRulePanel';
import { FreeRolls, RANGE, RangeCard } from '@/lobby/activities/RangeCard';
import { WindowFrame } from '@/ui';

const STEP = RANGE.width + 10;
const EVERYWHERE = 6000;

export default (
  <node name="LuckSevenRulePanel" zIndex={2}>
    <LuckSevenRulePanel />
    <WindowFrame width={680} height={600} title="label_text.Lucky_Dice">
      {[-1, 0, 1].map((place) => (
        <RangeCard name="Range" x={place * STEP} y={38} />
      ))}
      <FreeRolls y={-170} />
      <node name="_CloseClickTile" width={EVERYWHERE} height={EVERYWHERE} />
    </WindowFrame>
  </node>
);
