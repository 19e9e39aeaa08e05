import { InletIcon } from '@/rewards/inlets/InletIcon';
import { RedEnvelopeInlet } from '@/rewards/inlets/RedEnvelopeInlet';

export default (
  <InletIcon name="RedEnvelopeInlet" picture="envelope" dot="_RedEnvelopeRedDot">
    <RedEnvelopeInlet />
  </InletIcon>
);
