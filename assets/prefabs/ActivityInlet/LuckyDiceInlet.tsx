import { InletIcon } from '@/rewards/inlets/InletIcon';
import { LuckyDiceInlet } from '@/rewards/inlets/LuckyDiceInlet';

export default (
  <InletIcon name="LuckyDiceInlet" picture="dice">
    <LuckyDiceInlet />
  </InletIcon>
);
