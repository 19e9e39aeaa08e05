import { FivePlayerManager } from '@/match/seats/FivePlayerManager';
import { namePlaces, RimSeat } from '@/match/seats/seats';

export default (
  <node name="SixPlayerManager">
    <FivePlayerManager places={namePlaces('six')} playerPrefab={RimSeat({ board: 'six' })} />
  </node>
);
