import { Sprite } from '@/engine';
import { ResInvitationPanel } from '@/match/rooms/ResInvitationPanel';
import { Caption, TextButton, WindowFrame } from '@/ui';

const WIDTH = 620;
const HEIGHT = 620;

export default (
  <node name="ResInvitationPanel" zIndex={11}>
    <ResInvitationPanel />
    <WindowFrame width={WIDTH} height={HEIGHT} title="FriendSystem.Friend_invite_title" close={false}>
      <node name="_HeadItem" y={118} width={150} height={150}>
        <node name="icon" width={120} height={120}>
          <Sprite frame="HeadIconAtlas/img_avatar_guest" />
        </node>
        <node name="Frame" width={154} height={154}>
          <Sprite frame="common/frame_yellow" />
        </node>
      </node>
      <Caption name="_Who" y={-6} width={520} height={80} size={30} overflow="wrap" />
      <node name="Room" y={-84} width={480} height={60}>
        <Sprite frame="common/well" />
        <Caption name="_RoomName" x={-34} y={2} width={360} height={44} look="head" size={29} />
        <Caption name="_CountDown" x={186} y={2} width={88} height={44} look="head" size={29} text="(30s)" />
      </node>
      <TextButton
        name="_BtnReject"
        x={-134}
        y={-190}
        colour="red"
        width={248}
        dataID="FriendSystem.Friend_invite_reject"
      />
      <TextButton
        name="_BtnAccept"
        x={134}
        y={-190}
        colour="green"
        width={248}
        dataID="FriendSystem.Friend_invite_accept"
      />
    </WindowFrame>
  </node>
);
