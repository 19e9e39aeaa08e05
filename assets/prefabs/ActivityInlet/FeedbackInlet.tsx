import { FeedbackInlet } from '@/rewards/inlets/FeedbackInlet';
import { InletIcon } from '@/rewards/inlets/InletIcon';

export default (
  <InletIcon name="FeedbackInlet" picture="megaphone">
    <FeedbackInlet />
  </InletIcon>
);
