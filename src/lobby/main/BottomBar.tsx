/*
 * Lays out the bar at the lower edge of the lobby: six picture buttons in a row, some with a red
 * dot or a speech bubble. Dots and bubbles start hidden, and code elsewhere has to find them by
 * node name to switch them on, so a renamed node breaks that link. Bubble is exported for use on
 * other buttons.
 */
import { EdgeAlign, type NodeSettings, type Prefab, Sprite } from '@/engine';
import { Caption, Dot, PictureButton, Spread } from '@/ui';

/**
 * Six cells of 120 fill the row's 720 exactly; a seventh button needs narrower cells or a wider
 * row.
 */
const cell = { width: 120, height: 128 };

/** So far the bar goes on below its place, behind what a phone draws there. */
const BEYOND = 160;

/** What the player has, and whom he knows. */
export function BottomBar(): Prefab {
  // The ground hangs in its own node so that it alone reaches past the lower edge, 158 + 160 = 318
  // high, while the buttons keep to the bar.
  return (
    <node name="_Bottom" height={158}>
      <EdgeAlign bottom={0} left={0} right={0} />
      <node name="Bar" height={158}>
        <EdgeAlign left={0} right={0} />
        <node name="Ground">
          <EdgeAlign left={0} right={0} top={0} bottom={-BEYOND} />
          <Sprite frame="common/bar_bottom" />
        </node>
        <node name="Buttons" y={4} width={720} height={128}>
          <Spread direction="horizontal" />
          <PictureButton name="_BtnShop" {...cell} frame="lobby/shop" dataID="Shop.Shop_Tab_Name">
            <Bubble name="_ShopHint" label="_ShopLabel" x={82} y={104} width={260} />
          </PictureButton>
          <PictureButton
            name="_BtnBackpack"
            {...cell}
            frame="lobby/backpack"
            dataID="label_text.Main_Backpack"
          />
          <PictureButton name="_BtnMail" {...cell} frame="lobby/mail" dataID="MailPanel.Mail_Title">
            <Dot name="_MailDot" x={41} y={51} active={false} />
            <node name="_TipsHasMail" y={34} active={false} />
          </PictureButton>
          <PictureButton
            name="_BtnRankList"
            {...cell}
            frame="lobby/ranking"
            dataID="label_text.MainScenes_Ranking"
          />
          <PictureButton name="_BtnTask" {...cell} frame="lobby/tasks" dataID="label_text.MainScenes_Mission">
            <Dot name="_TaskRedDot" x={41} y={51} active={false} />
          </PictureButton>
          <PictureButton
            name="_BtnFriends"
            {...cell}
            frame="lobby/friends"
            dataID="label_text.Scene_Friend_Title"
          >
            <Dot name="_FriendRedDot" x={41} y={51} active={false} />
            <Bubble name="_ApplyTip" label="Lab1" x={-60} y={104} width={230} />
          </PictureButton>
        </node>
      </node>
    </node>
  );
}

interface BubbleSettings extends NodeSettings {
  /**
   * Sets the label's width too, which is 30 less: a bubble of 260 has 230 for its text.
   */
  width: number;
  /** Name of its label. */
  label: string;
}

/** A word on a button that has something new. */
export function Bubble({ label, width, ...node }: BubbleSettings): Prefab {
  // Size and active stand after the spread settings, so a caller can place a bubble but cannot
  // change its height or have it start visible.
  return (
    <node {...node} width={width} height={64} active={false}>
      <Sprite frame="common/tooltip" />
      <Caption name={label} width={width - 30} height={54} look="number" size={25} />
    </node>
  );
}
