import { GiftBagBuyInlet } from '@/rewards/inlets/GiftBagBuyInlet';
import { InletIcon } from '@/rewards/inlets/InletIcon';

export default (
  <InletIcon name="GiftBagBuyInlet" picture="box">
    <GiftBagBuyInlet />
  </InletIcon>
);
