import { InletIcon } from '@/rewards/inlets/InletIcon';
import { RateInlet } from '@/rewards/inlets/RateInlet';

export default (
  <InletIcon name="RateInlet" picture="star">
    <RateInlet />
  </InletIcon>
);
