import { EliminatActivityInlet } from '@/rewards/inlets/EliminatActivityInlet';
import { InletIcon } from '@/rewards/inlets/InletIcon';

export default (
  <InletIcon name="EliminatActivityInlet" picture="fish">
    <EliminatActivityInlet />
  </InletIcon>
);
