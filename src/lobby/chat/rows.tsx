import { Button, Label, type NodeSettings, type Prefab, Sprite } from '@/engine';
import { Caption, Dot, TextButton } from '@/ui';
import { FriendChatItem } from './FriendChatItem';
import { MainChatItem } from './MainChatItem';

const PORTRAIT = 72;

/** A portrait in its frame; `picture` names the node that shows it. */
export function Portrait({
  picture,
  size = PORTRAIT,
  ...node
}: NodeSettings & { picture: string; size?: number }): Prefab {
  return (
    <node {...node}>
      <node name={picture} width={size} height={size} touchMargin={9}>
        <Sprite frame="HeadIconAtlas/img_avatar_guest" />
      </node>
      <node name="Frame" width={size * 1.28} height={size * 1.28}>
        <Sprite frame="common/frame_yellow" />
      </node>
    </node>
  );
}

/** A message. The row is `width` wide, its texts up to `textWidth`. */
export function chatRow(width: number, textWidth: number): Prefab {
  return (
    <node name="ChatRow" width={width} height={150}>
      <MainChatItem textWidth={textWidth} />
      <node name="_ChatNode">
        <Portrait name="_PlayerIcon" picture="_Headimg" x={46} />
        <Caption
          name="_Name"
          x={112}
          width={300}
          height={34}
          look="head"
          size={25}
          align="left"
          overflow="cut"
        />
        <node name="_Bubble" x={98} anchorX={0}>
          <Sprite frame="bubbles/bg_bubble_default" />
        </node>
        <node name="_Inside">
          <node name="_PromptLab">
            <Label align="left" overflow="wrap" />
          </node>
          <node name="_PromptSprite" width={78} height={78}>
            <Sprite />
          </node>
          <Caption name="_GiftLab" x={46} width={60} height={40} look="head" />
          <node name="_DynamicNode" scale={0.4} />
        </node>
      </node>
      <Recruitment width={width} />
    </node>
  );
}

/** Somebody waits for partners. */
function Recruitment({ width }: { width: number }): Prefab {
  const left = 130 - width / 2;
  return (
    <node name="_TeamPrompt" width={width} height={158}>
      <Sprite frame="common/card" />
      <Portrait picture="_TeamHead" x={70 - width / 2} size={80} />
      <Caption
        name="_TeamName"
        x={left}
        y={46}
        anchorX={0}
        width={280}
        height={36}
        look="head"
        size={27}
        align="left"
      />
      <Caption
        name="Mode"
        x={left}
        y={8}
        anchorX={0}
        width={280}
        height={32}
        look="small"
        align="left"
        dataID="label_text.Game_friends_choose_mode"
      />
      <Caption name="_GameTypeLab" x={left} y={-32} anchorX={0} width={280} height={40} align="left" />
      <Caption name="_GameNumLab" x={width / 2 - 96} y={44} width={120} height={40} look="head" />
      <TextButton
        name="_JoinBtn"
        x={width / 2 - 96}
        y={-24}
        colour="green"
        width={160}
        height={80}
        textSize={32}
        dataID="MainChat.Chat_Team_Join"
      />
    </node>
  );
}

export const FRIEND = { width: 134, height: 176, pitch: 184 } as const;

/** A friend to talk with. */
export const friendRow: Prefab = (
  <node name="FriendRow" width={FRIEND.width} height={FRIEND.height}>
    <FriendChatItem />
    <node name="_Card" width={FRIEND.width} height={FRIEND.height}>
      <Sprite frame="common/card" />
    </node>
    <node name="_PlayerColor" y={28} width={96} height={96}>
      <Button />
      <Portrait picture="_Headimg" />
    </node>
    <node name="_OnlineSpr" x={34} y={-6} width={26} height={26}>
      <Sprite frame="common/round_green" />
    </node>
    <Caption name="_Name" y={-38} width={FRIEND.width - 12} height={34} look="head" size={25} />
    <Caption name="_Level" y={-66} width={FRIEND.width - 12} height={32} look="small" />
    <Dot name="_redDot" x={50} y={70} />
  </node>
);
