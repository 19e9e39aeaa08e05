import { Sprite } from '@/engine';
import { AddFriendsInlet } from '@/rewards/inlets/AddFriendsInlet';
import { InletIcon } from '@/rewards/inlets/InletIcon';
import { Caption } from '@/ui';

export default (
  <InletIcon name="AddFriendsInlet" picture="friends" dot="_RedPoint" count="_AwardTime">
    <AddFriendsInlet />
    <node name="_ActivityTime" y={-6} width={104} height={34} zIndex={1}>
      <Sprite frame="common/toast" />
      <Caption name="_timeLabel" y={1} width={88} height={28} look="number" size={20} text="" />
    </node>
  </InletIcon>
);
