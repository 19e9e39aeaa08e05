import { Layout, RichText, Sprite } from '@/engine';
import { InvitePresentPanel } from '@/lobby/invite/InvitePresentPanel';
import { SharePictures } from '@/social/invite/SharePictures';
import { Caption, Card, TextButton, WindowFrame } from '@/ui';

const HEIGHT = 1044;
const INSIDE = 572;
const sign = { width: 48, height: 48, y: 4 };

export default (
  <node name="InvitePresentPanel" zIndex={4}>
    <InvitePresentPanel />
    <SharePictures />
    <WindowFrame height={HEIGHT} title="label_text.Lobby_invite_title">
      <node name="Reward" y={256} width={INSIDE} height={300}>
        <node name="Light" width={420} height={420} opacity={150}>
          <Sprite frame="common/glow" />
        </node>
        <node name="Friends" x={-120} y={10} width={210} height={210}>
          <Sprite frame="large/friends" />
        </node>
        <node name="Coins" x={116} y={4} width={220} height={220}>
          <Sprite frame="large/coins" />
        </node>
        <node name="_BgReward" width={INSIDE} height={280} active={false}>
          <Sprite />
        </node>
        <Caption
          name="_Count"
          x={120}
          y={-112}
          width={240}
          height={70}
          look="title"
          ground="yellow"
          text=""
        />
      </node>
      <Card name="Text" y={26} width={INSIDE} height={166}>
        <node name="_Content" y={2} width={INSIDE - 40} height={140}>
          <RichText look="head" size={32} overflow="wrap" align="center" />
        </node>
      </Card>
      <Caption
        name="Hint"
        y={-92}
        width={INSIDE - 20}
        height={66}
        look="body"
        size={24}
        overflow="wrap"
        dataID="ShareText.Invite_gift_text3"
      />
      <node name="Buttons" y={-230} width={380}>
        <Layout gap={14} />
        <TextButton
          name="_BtnInvite"
          width={380}
          colour="green"
          indent={40}
          dataID="label_text.Lobby_invite_btn"
        >
          <node name="_InviteFBSpr" x={-140} {...sign}>
            <Sprite frame="common/sign_users" />
          </node>
        </TextButton>
        <TextButton name="_BtnShare" width={380} height={88} colour="blue" indent={40} text="WhatsApp">
          <node name="Sign" x={-140} {...sign}>
            <Sprite frame="common/sign_chat" />
          </node>
        </TextButton>
      </node>
      <Caption name="_Detail" y={-407} width={INSIDE} height={116} look="small" overflow="wrap" text="" />
    </WindowFrame>
  </node>
);
