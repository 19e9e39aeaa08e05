import { FivePlayerManager } from '@/match/seats/FivePlayerManager';
import { namePlaces, RimSeat } from '@/match/seats/seats';

export default (
  <node name="FivePlayerManager">
    <FivePlayerManager places={namePlaces('five')} playerPrefab={RimSeat({ board: 'five' })} />
  </node>
);
