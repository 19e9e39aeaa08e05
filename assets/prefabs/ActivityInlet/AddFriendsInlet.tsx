import { AddFriendsInlet } from '@/rewards/inlets/AddFriendsInlet';
import { InletIcon, InletStrip } from '@/rewards/inlets/InletIcon';

export default (
  <InletIcon name="AddFriendsInlet" picture="friends" dot="_RedPoint" count="_AwardTime">
    <AddFriendsInlet />
    <InletStrip name="_ActivityTime" label="_timeLabel" />
  </InletIcon>
);
