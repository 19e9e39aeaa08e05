import { PlayerManager } from '@/match/seats/PlayerManager';
import { FourSeat } from '@/match/seats/seats';

export default (
  <node name="PlayerManager">
    <PlayerManager
      topPlayerPrefab={FourSeat({ row: 'far' })}
      bottomPlayerPrefab={FourSeat({ row: 'near' })}
    />
  </node>
);
