import { EdgeAlign } from '@/engine';
import { FriendsRoom } from '@/match/scene/FriendsRoom';
import { GameEvent } from '@/match/scene/GameEvent';
import { Hud } from '@/match/scene/hud';

export default (
  <node>
    <node name="Canvas">
      <Hud />
      <node name="GameEvent">
        <GameEvent />
        <FriendsRoom />
      </node>
      <node name="TopUI" zIndex={100}>
        <EdgeAlign left={0} right={0} top={0} bottom={0} />
      </node>
    </node>
  </node>
);
