import { EmojiPicker } from '@/chat/emoji/EmojiPicker';
import { GiftPicker } from '@/chat/gifts/GiftPicker';
import { LoopScrollView } from '@/core/widgets/LoopScrollView';
import { LoopScrow } from '@/core/widgets/LoopScrow';
import { Animation, EdgeAlign, EditBox, link, Mask, type Prefab, ScrollView, Sprite } from '@/engine';
import { GiftShow } from '@/lobby/chat/GiftShow';
import { MainChatPanel } from '@/lobby/chat/MainChatPanel';
import { chatRow, FRIEND, friendRow, Portrait } from '@/lobby/chat/rows';
import { TalkView } from '@/lobby/chat/TalkView';
import {
  Caption,
  CloseButton,
  Cover,
  Dot,
  EmptyList,
  opening,
  Ribbon,
  RoundButton,
  SwitchRow,
  Tab,
  TabBar,
  TextButton,
} from '@/ui';

const WIDTH = 696;
const INSIDE = 608;
/** From the window's edges to what it holds: the tabs, the field to write in, and the messages between them. */
const TABS = 106;
const INPUT = { bottom: 60, height: 88 };
const MESSAGES = { top: 200, bottom: INPUT.bottom + INPUT.height + 10 };
/** Emoji take six bytes each, of the 1024 that a message holds. */
const MOST_LETTERS = 170;

const TALK = INSIDE - FRIEND.width - 10;

/** Messages, the latest at the bottom. */
function Messages({ name, width, textWidth, ...edges }: MessagesSettings): Prefab {
  return (
    <node name={name} width={width}>
      <EdgeAlign {...edges} />
      <Mask />
      <ScrollView content={link('Content')} />
      <LoopScrollView origiItem={chatRow(width, textWidth)} itemCount={14} />
      <TalkView />
      <node name="Content" width={width} />
    </node>
  );
}

interface MessagesSettings {
  name: string;
  width: number;
  textWidth: number;
  top: number;
  bottom: number;
}

function Tabs(): Prefab {
  const tab = { width: 198, group: 'channel' };
  return (
    <TabBar name="Tabs" width={INSIDE}>
      <EdgeAlign top={TABS} />
      <Tab name="_WorldToggle" x={-202} {...tab} dataID="MainChat.Chat_Tab_World" />
      <Tab name="_TeamToggle" {...tab} dataID="MainChat.Chat_Tab_Team" />
      <Tab name="_FriendToggle" x={202} {...tab} dataID="MainChat.Chat_Tab_Friends" />
      <Dot name="_RedDot" x={288} y={30} />
    </TabBar>
  );
}

/** The player's friends, and beside them what he and one of them say. */
function Friends(): Prefab {
  return (
    <node name="_FriendsTab" width={INSIDE}>
      <EdgeAlign top={MESSAGES.top} bottom={MESSAGES.bottom} />
      <node name="_FriendScrollView" width={FRIEND.width}>
        <EdgeAlign left={0} top={0} bottom={0} />
        <Mask />
        <ScrollView content={link('Content')} />
        <LoopScrow origiItem={friendRow} cellHeight={FRIEND.pitch} />
        <node name="Content" width={FRIEND.width} />
      </node>
      <node name="Talk" width={TALK}>
        <EdgeAlign right={0} top={0} bottom={0} />
        <node name="Partner" height={44}>
          <EdgeAlign top={0} />
          <Caption name="_FriendName" width={TALK - 20} height={44} look="head" />
        </node>
        <Messages name="_ChatFriendView" width={TALK} textWidth={308} top={48} bottom={0} />
        <EmptyList
          name="_FriendChatTips"
          picture="large/friends"
          width={TALK - 40}
          label="_FriendTipsLabel"
        />
      </node>
    </node>
  );
}

/** What the player writes, shows and gives with. */
function Input(): Prefab {
  const box = 298;
  return (
    <node name="_InputBox" width={INSIDE} height={INPUT.height}>
      <EdgeAlign bottom={INPUT.bottom} />
      <node name="_EditBox" x={(box - INSIDE) / 2} width={box} height={80}>
        <Sprite frame="common/input" />
        <EditBox maxLength={MOST_LETTERS} />
      </node>
      <RoundButton name="_EmojiBtn" x={42} colour="yellow" sign="smile" width={76} />
      <RoundButton name="_GiftBtn" x={126} colour="purple" sign="gift" width={76} />
      <TextButton
        name="_SendBtn"
        x={236}
        colour="green"
        width={136}
        height={80}
        textSize={32}
        dataID="MainChat.Button_Chat_Send"
      />
    </node>
  );
}

/** Who gives what; its node is moved by the code. */
function Giver({ name, y }: { name: string; y: number }): Prefab {
  return (
    <node name={name} y={y} width={470} height={104}>
      <Sprite frame="common/toast" />
      <Portrait picture="Iconimg" x={-180} size={66} />
      <Caption name="NameLab" x={-42} width={180} height={44} look="number" />
      <node name="GiftSpr" x={104} width={84} height={84}>
        <Sprite />
      </node>
      <Caption name="NumLab" x={182} width={70} height={50} look="number" size={36} />
    </node>
  );
}

export default (
  <node name="MainChatPanel">
    <MainChatPanel />
    <node name="ShowAnimation">
      <EdgeAlign left={0} right={0} top={0} bottom={0} />
      <Animation clips={{ open: opening('Cover', 'Frame') }} defaultClip="open" />
      <Cover />
      <node name="Frame" width={WIDTH} fadesWhole>
        <EdgeAlign top={56} bottom={20} />
        <node name="Panel" width={WIDTH}>
          <EdgeAlign top={0} bottom={0} />
          <Sprite frame="common/panel" />
        </node>
        <node name="Title" height={112}>
          <EdgeAlign top={-36} />
          <Ribbon width={420} title="Chat.Game_chat_title" />
        </node>
        <node name="Corner" width={80} height={80}>
          <EdgeAlign top={-18} right={-6} />
          <CloseButton name="btn_Close" />
        </node>
        <Tabs />
        <Messages name="_ChatScrollView" width={INSIDE} textWidth={450} {...MESSAGES} />
        <EmptyList name="_NoMessages" picture="large/wave" width={INSIDE - 80} label="_NoMessagesText" />
        <node name="Region" width={INSIDE} height={84}>
          <EdgeAlign top={192} />
          <SwitchRow
            name="_CheckBtn"
            width={INSIDE - 24}
            height={84}
            sign="globe"
            dataID="MainChat.Chat_Local_Tips"
          />
          <node name="_LocalBubble" x={60} y={-88} width={420} height={84} zIndex={1}>
            <Sprite frame="common/tooltip" />
            <node name="Arrow" x={140} y={54} rotation={180} width={52} height={34}>
              <Sprite frame="common/tooltip_arrow" />
            </node>
            <Caption width={380} height={60} look="number" size={25} dataID="MainChat.Chat_World_LocalTips" />
          </node>
        </node>
        <Friends />
        <node name="News" height={72}>
          <EdgeAlign bottom={MESSAGES.bottom + 8} />
          <TextButton
            name="_NewMsgTips"
            colour="blue"
            width={280}
            height={72}
            textSize={28}
            dataID="MainChat.Chat_Friends_NewMessageTips"
          />
        </node>
        <Input />
        <node name="Team" height={INPUT.height}>
          <EdgeAlign bottom={INPUT.bottom} />
          <TextButton
            name="_TeamBtn"
            colour="green"
            width={420}
            height={88}
            dataID="MainChat.Button_Team_SendTeamRecruitment"
          />
        </node>
        <node name="_ChatErrorTips" width={INSIDE} height={INPUT.height}>
          <EdgeAlign bottom={INPUT.bottom} />
          <Sprite frame="common/well" />
          <Caption name="_ChatErrorLabel" width={INSIDE - 60} height={76} overflow="wrap" />
        </node>
        <node name="Pickers" height={430}>
          <EdgeAlign bottom={MESSAGES.bottom} />
          <EmojiPicker name="_ChatEmojiPanel" faces={18} perLine={6} />
          <GiftPicker name="_ChatGiftPanel" />
        </node>
        <node name="_GiftShow" width={WIDTH}>
          <EdgeAlign top={0} bottom={0} />
          <Mask />
          <GiftShow />
          <node name="_GiftNode" />
          <Giver name="_MessagePop" y={150} />
          <Giver name="_Marquee" y={320} />
        </node>
      </node>
    </node>
  </node>
);
