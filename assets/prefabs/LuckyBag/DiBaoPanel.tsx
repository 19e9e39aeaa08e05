import { DiBaoPanel } from '@/lobby/coins/DiBaoPanel';
import { OfferFrame } from '@/lobby/coins/offerFrame';

export default (
  <node name="DiBaoPanel" zIndex={2}>
    <DiBaoPanel />
    <OfferFrame picture="large/coins" title="LuckyBag.Clearing_Welfare_Ads_Title" />
  </node>
);
