import { FuDaiPanel } from '@/lobby/coins/FuDaiPanel';
import { OfferFrame } from '@/lobby/coins/offerFrame';
import { Ribbon } from '@/ui';

export default (
  <node name="FuDaiPanel" zIndex={2}>
    <FuDaiPanel />
    <OfferFrame picture="large/gift">
      <Ribbon y={360} width={480} titleName="_TitleText" />
    </OfferFrame>
  </node>
);
