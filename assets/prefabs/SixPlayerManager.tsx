import { FivePlayerManager } from '@/match/seats/FivePlayerManager';
import { RoundSeat } from '@/match/seats/seats';

export default (
  <node name="SixPlayerManager">
    <FivePlayerManager playerPrefab={RoundSeat()} />
  </node>
);
