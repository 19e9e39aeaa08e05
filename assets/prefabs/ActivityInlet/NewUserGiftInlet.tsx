import { InletIcon } from '@/rewards/inlets/InletIcon';
import { NewUserGiftInlet } from '@/rewards/inlets/NewUserGiftInlet';

export default (
  <InletIcon name="NewUserGiftInlet" picture="gift" dot="_NewUserGiftRedDot">
    <NewUserGiftInlet />
  </InletIcon>
);
