import { ToSee } from '@/core/ui/ToSee';
import { Animation, Button, type Clip, easeInOut, Label, Layout, link, type Prefab, Sprite } from '@/engine';
import { Caption } from '@/ui';
import { ShowDice } from '../dice/ShowDice';
import { BOX } from '../state/tableLayout';
import { FivePlayer } from './FivePlayer';
import { Player } from './Player';
import { SeatContact } from './SeatContact';

/** The light behind the seat on turn. */
const breathe: Clip = {
  seconds: 1.6,
  loop: true,
  tracks: {
    Light: {
      opacity: [
        [0, 255],
        [0.8, 110, easeInOut],
        [1.6, 255, easeInOut],
      ],
      scale: [
        [0, 1],
        [0.8, 0.92, easeInOut],
        [1.6, 1, easeInOut],
      ],
    },
  },
};

function Breath({ width }: { width: number }): Prefab {
  return (
    <node name="_BreatheNode">
      <Animation clips={{ breathe }} defaultClip="breathe" playOnLoad />
      <node name="Light" width={width} height={width}>
        <Sprite frame="common/breath" />
      </node>
    </node>
  );
}

/**
 * A seat of the boards for four, as it looks at the left side: the portrait at the origin, the dice box towards the
 * middle, the name between the box and the board.
 */
export function FourSeat({ row }: { row: 'near' | 'far' }): Prefab {
  // Names stand beside the board, rolls on the other side of the box.
  const inner = row === 'near' ? 1 : -1;
  return (
    <node name={row === 'far' ? 'TopPlayer' : 'BottomPlayer'}>
      <Player />
      <SeatContact />
      <Breath width={280} />
      <node name="_PlayerIcon" width={128} height={128}>
        <node name="_headimg" width={100} height={100}>
          <Sprite frame="match/img_avatar_guest" />
        </node>
        <node name="_PlayerColor" width={128} height={128}>
          <Sprite frame="match/img_avatar96x96_green" />
        </node>
        <node name="_Left" width={76} height={76} active={false}>
          <Sprite frame="match/img_player_leave_playing" />
        </node>
      </node>
      <node name="_DiceHome" x={BOX} width={96} height={96}>
        <ToSee />
        <Sprite frame="common/dicebox_green" />
        <node width={66} height={66} opacity={40}>
          <Sprite frame="dice/img_default_dice_5_playing" />
        </node>
      </node>
      <node name="_DiceBg" x={BOX - 48} anchorX={0} width={96} height={96} active={false}>
        <Sprite frame="common/dicebox_green" />
      </node>
      <DiceRecord />
      <node name="_level" y={-53} width={84} height={34}>
        <Sprite frame="common/level_green" />
        <Caption name="_levelLabel" y={1} look="number" size={25} />
      </node>
      <node name="_NameNode" x={BOX - 46} y={68 * inner} anchorX={0} height={32}>
        <Layout direction="horizontal" />
        <node name="_PlayerName1">
          <ToSee />
          <Label look="label" size={26} />
        </node>
      </node>
      <node name="_giftBtn" x={50} y={48} width={48} height={48} touchMargin={10} active={false}>
        <Sprite frame="common/round_yellow" />
        <Button />
        <node y={2} width={30} height={30}>
          <Sprite frame="common/sign_gift" />
        </node>
      </node>
      <node name="_AddFriendTips" />
      <node name="_SendGiftTips" />
      <node name="_TeamSign" x={-50} y={46} width={44} height={56} active={false}>
        <Sprite frame="match/img_team_bg1_playing" />
        <node name="_SignFlag" y={4} width={32} height={32}>
          <Sprite frame="match/img_team_a_playing" />
        </node>
      </node>
      <Caption
        name="_Ready"
        x={BOX}
        width={110}
        height={36}
        look="label"
        size={28}
        dataID="label_text.Game_Ready"
      />
    </node>
  );
}

/** The ring of the time that is left, and the last rolls. */
function DiceRecord(): Prefab {
  return (
    <node name="_ShowDice" x={BOX} active={false}>
      <ShowDice showTime={link('Time', Label)} showSprite={link('Ring', Sprite)} />
      <node name="Track" x={-BOX} width={150} height={150}>
        <Sprite frame="common/turn_back" />
      </node>
      <node name="Ring" x={-BOX} width={150} height={150}>
        <Sprite frame="common/turn" tint={0xffe14d} fill="ring" />
      </node>
      <Caption name="Time" x={-BOX} look="tile" size={56} />
      <node name="ShowDicePoint">
        {[0, 1, 2, 3, 4].map((index) => (
          <node name={`Dice${index}`} x={22 + 27 * index} width={24} height={24}>
            <Sprite frame="dice/dice_small_1" />
          </node>
        ))}
      </node>
    </node>
  );
}

/** A seat of the boards for five and six: the portrait with the name on its lower edge. */
export function RoundSeat(): Prefab {
  return (
    <node name="Player">
      <FivePlayer />
      <Breath width={254} />
      <node name="_headimg" width={94} height={94}>
        <Sprite frame="match/img_avatar_guest" />
      </node>
      <node name="_PlayerColor" width={120} height={120}>
        <Sprite frame="match/img_avatar96x96_green" />
      </node>
      <node name="_TurnMark" width={140} height={140} active={false}>
        <Sprite frame="common/turn" tint={0xffe14d} />
      </node>
      <node name="_NamePlate" y={-54} height={36}>
        <Sprite frame="common/level_green" />
      </node>
      <node name="_PlayerName1" y={-53}>
        <Label look="number" size={25} />
      </node>
    </node>
  );
}
