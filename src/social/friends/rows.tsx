import { Button, Layout, type NodeSettings, type Prefab, Sprite } from '@/engine';
import { Caption, type CaptionSettings, RoundButton } from '@/ui';
import { FriendItem } from './FriendItem';
import { RequestItem } from './RequestItem';
import { StrangerItem } from './StrangerItem';

// The rows of the lists of people.

export const ROW = { width: 572, height: 120, pitch: 130 } as const;

/** Where the texts beside a portrait begin, from the row's middle. */
const LEFT = 130 - ROW.width / 2;
/** Three lines of text. */
const LINES = [35, 0, -34] as const;
const BUTTON = 72;

/** A card with a portrait and a name; `room` is the width of its texts. */
export function PersonRow({
  room,
  height = ROW.height,
  children,
}: {
  room: number;
  height?: number;
  children: unknown;
}): Prefab {
  return (
    <node name="Row" width={ROW.width} height={height}>
      <Sprite frame="common/card" />
      <node name="_HeadItem" x={68 - ROW.width / 2} y={2} width={100} height={100}>
        <node name="icon" width={80} height={80}>
          <Sprite frame="HeadIconAtlas/img_avatar_guest" />
        </node>
        <node name="Frame" width={102} height={102}>
          <Sprite frame="common/frame_yellow" />
        </node>
      </node>
      <Line name="_Lab_nickName" y={height / 2 - 29} width={room} height={42} look="head" size={29} />
      {children as Prefab}
    </node>
  );
}

/** A text beside the portrait, in one of three lines. */
export function Line({ line = 0, x = 0, ...caption }: CaptionSettings & { line?: 0 | 1 | 2 }): Prefab {
  const place = { x: LEFT + x, y: LINES[line], anchorX: 0 };
  return <Caption height={32} look="small" align="left" {...place} {...caption} />;
}

/** Whether a friend is there: `showPlayState` fills it. */
export function PlayState(): Prefab {
  return (
    <node name="State" x={LEFT} y={LINES[2]} anchorX={0} height={32}>
      <Layout direction="horizontal" gap={8} />
      <node name="_Spr_playType" width={20} height={20}>
        <Sprite frame="common/round_green" />
      </node>
      <Caption name="_Lab_playType" width={170} height={32} look="small" align="left" />
    </node>
  );
}

/** What can be done with a person: at the right, side by side. */
export function Actions({ children }: { children: unknown }): Prefab {
  return (
    <node name="Actions" x={ROW.width / 2 - 18} y={2} anchorX={1} height={BUTTON}>
      <Layout direction="horizontal" gap={12} />
      {children as Prefab}
    </node>
  );
}

/** A round button with its name beneath. */
export function NamedButton({
  dataID,
  colour,
  sign,
  ...node
}: NodeSettings & { dataID: string; colour: 'green' | 'red'; sign: string }): Prefab {
  return (
    <node {...node} width={96} height={112}>
      <Button />
      <node name="Round" y={16} width={BUTTON} height={BUTTON}>
        <Sprite frame={`common/round_${colour}`} />
        <node name="Sign" y={3} width={44} height={44}>
          <Sprite frame={`common/sign_${sign}`} />
        </node>
      </node>
      <Caption y={-40} width={96} height={32} look="small" dataID={dataID} />
    </node>
  );
}

/** The button of somebody who was asked to be a friend. */
function Asked({ name }: { name: string }): Prefab {
  return (
    <node name={name} width={BUTTON} height={BUTTON} touchMargin={8}>
      <Sprite frame="common/round_off" />
      <node name="Sign" y={3} width={44} height={44}>
        <Sprite frame="common/sign_clock" />
      </node>
    </node>
  );
}

export const friendRow: Prefab = (
  <PersonRow room={186}>
    <FriendItem />
    <Line name="_Lab_level" line={1} width={200} />
    <PlayState />
    <Actions>
      <RoundButton name="_AddFriend" colour="green" sign="user_plus" width={BUTTON} />
      <Asked name="_AddFriendGray" />
      <RoundButton name="_ChatToFriend" colour="blue" sign="chat" width={BUTTON} />
      <RoundButton name="_CollectSendState" colour="yellow" sign="gift" width={BUTTON} />
    </Actions>
  </PersonRow>
);

/** Somebody who may be online, or whom the player has met; its component is a child. */
export function CandidateRow({ children }: { children: unknown }): Prefab {
  return (
    <PersonRow room={330}>
      {children as Prefab}
      <Line name="_Lab_level" line={1} width={110} />
      <Line name="_Lab_Time" line={1} x={118} width={210} />
      <Line name="_Lab_GameType" line={2} width={330} />
      <PlayState />
      <Actions>
        <RoundButton name="_AddBtn" colour="green" sign="user_plus" width={BUTTON} />
        <Asked name="_UnAddBtn" />
      </Actions>
    </PersonRow>
  );
}

export const strangerRow: Prefab = (
  <PersonRow room={330}>
    <StrangerItem />
    <Line name="_Lab_level" line={1} width={110} />
    <Line name="_Lab_Time" line={1} x={118} width={210} />
    <Line name="_Lab_GameType" line={2} width={330} />
    <Actions>
      <RoundButton name="_BtnAdd" colour="green" sign="user_plus" width={BUTTON} />
    </Actions>
  </PersonRow>
);

export const requestRow: Prefab = (
  <PersonRow room={214}>
    <RequestItem />
    <node name="Facts" x={LEFT} anchorX={0} height={32}>
      <Layout direction="horizontal" gap={14} />
      <Caption name="_Lab_level" height={32} look="small" />
      <Caption name="_Lab_ApplayTime" height={32} look="small" />
    </node>
    <Line name="_Lab_Source" line={2} width={214} />
    <Actions>
      <NamedButton name="_BtnIgnore" colour="red" sign="close" dataID="Tips.Tips_Game_addFriendReq_ignore" />
      <NamedButton
        name="_BtnAccept"
        colour="green"
        sign="check"
        dataID="Tips.Tips_Game_addFriendReq_accept"
      />
    </Actions>
  </PersonRow>
);
