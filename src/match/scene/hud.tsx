/*
 * Builds the tree of nodes for a match: the background, the table with the board, and a bar at the
 * top and at the bottom. What the nodes do is left to the components placed among them. Names tie
 * the two together: `_PrizeBtn`, `_TaskProps` or `_TipsLab` here are also the names of fields in
 * PrizePool, MissionButton and TipsSwitch, so a node must be renamed in both places.
 */
import type { BoardName } from '@/core/const/gameModes';
import { Button, EdgeAlign, Layout, type NodeSettings, type Prefab, Sprite } from '@/engine';
import { BuyCoin } from '@/shop/BuyCoin';
import { BackButton, Background, Caption, Counter, Dot, RoundButton, TextButton } from '@/ui';
import { Hollows, SafeStars, StartStars } from '../board/BoardNodes';
import { ComputerPropAdCtrl } from '../power/ads/ComputerPropAdCtrl';
import { CheckboardPanel } from './CheckboardPanel';
import { ItemShare } from './ItemShare';
import { LuckyWheelEntry } from './LuckyWheelEntry';
import { MissionButton } from './MissionButton';
import { PrizePool } from './PrizePool';
import { ThemeView } from './ThemeView';
import { TipsSwitch } from './TipsSwitch';
import { WithBoard } from './WithBoard';

/**
 * Calls `make` once for each board, so that both kinds of points are ready whichever board is
 * played. The Record type turns a board without an entry into a type error.
 */
const forEveryBoard = (make: (props: { board: BoardName }) => Prefab): Record<BoardName, Prefab> => ({
  classic: make({ board: 'classic' }),
  small: make({ board: 'small' }),
  five: make({ board: 'five' }),
  six: make({ board: 'six' }),
});

/** The bars and the board of a match. The prefab of the scene names it "CheckboardPanel". */
export function Hud(): Prefab {
  // WithBoard scales `_Table`, so the base, the board and its frame grow together while the bars
  // keep their size. The frame begins inactive, and ThemeView turns it on where a square board has
  // one. The sprites of `_boardBase` and `_checkerboard` get no picture here.
  return (
    <node name="CheckboardPanel">
      <EdgeAlign left={0} right={0} top={0} bottom={0} />
      <ThemeView />
      <CheckboardPanel
        startPointPrefab={forEveryBoard(({ board }) => (
          <node name="StartPoint">
            <Hollows board={board} />
          </node>
        ))}
        planePointPrefab={forEveryBoard(({ board }) => (
          <node name="PlanePoint">
            <SafeStars board={board} />
            <StartStars board={board} />
          </node>
        ))}
      />
      <Background name="_Background" picture="bg_background_default_playing" />
      <node name="_Table">
        <WithBoard />
        <node name="_boardBase">
          <Sprite />
        </node>
        <node name="_checkerboard">
          <Sprite />
        </node>
        <node name="_CheckerboardFrame" width={720} active={false}>
          <Sprite />
        </node>
      </node>
      <TopBar />
      <BottomBar />
    </node>
  );
}

/** Small round buttons in both corners; those that are not there leave their place to the next. */
function BottomBar(): Prefab {
  // The components stand on the bar itself, while the nodes they work with lie deeper, in the rows
  // of the two corners. A row places its buttons by Layout: at the left the first begins 36 units
  // from the side, and the second at 36 + 84 + 12 = 132. The toast `_TaskProps` comes last in its
  // row, beside the task button, and MissionButton changes only its height.
  return (
    <node name="_Bottom" height={96}>
      <EdgeAlign bottom={0} left={0} right={0} />
      <MissionButton />
      <LuckyWheelEntry />
      <ItemShare />
      <node name="_restartNode" />
      <node name="ItemVideo" width={SMALL}>
        <EdgeAlign right={CORNER} />
        <ComputerPropAdCtrl />
        <ThingButton name="_BtnWatchedAd" frame="lobby/video">
          <Caption name="_WatchCDTime" y={-31} width={110} height={32} look="label" size={25} />
        </ThingButton>
        <node name="ShareImg" width={600} height={400} active={false}>
          <Sprite frame="lobby/tile_power" />
        </node>
      </node>
      <node anchorX={0} height={SMALL}>
        <EdgeAlign left={CORNER} />
        <Layout direction="horizontal" gap={12} />
        <RoundButton name="_ChatBg" width={SMALL} colour="blue" sign="chat" active={false} />
        <ThingButton name="_TaskInGame" frame="lobby/tasks">
          <Dot name="_TaskRedDot" x={30} y={30} />
        </ThingButton>
        <node name="_TaskProps" width={340} height={72}>
          <Sprite frame="common/toast" />
          <Caption name="_taskTips" width={300} height={44} look="number" size={25} />
        </node>
      </node>
      <node anchorX={1} height={SMALL}>
        <EdgeAlign right={CORNER} />
        <Layout direction="horizontal" gap={12} reversed />
        <RoundButton name="_EmojiChatBg" width={SMALL} colour="yellow" sign="smile" active={false} />
        <ThingButton name="_PropsShare" frame="lobby/gift">
          <Dot name="_RedDot" x={30} y={30} />
        </ThingButton>
        <ThingButton name="_LuckyAdNode" frame="lobby/wheel">
          <Dot name="_AdRedPoint" label="_LeftTimesText" x={30} y={30} />
        </ThingButton>
      </node>
    </node>
  );
}

/** From the window's side to a corner's buttons. */
const CORNER = 36;
/**
 * Width of the round buttons below and height of their rows, which must agree. Both constants may
 * stand under BottomBar because they are read when the functions run; building the bar while the
 * module is still loading would throw.
 */
const SMALL = 84;

/** A thing on a round button. */
function ThingButton({
  frame,
  children,
  ...node
}: NodeSettings & { frame: string; children?: unknown }): Prefab {
  // The settings of the caller are spread last, so a width given there wins over SMALL. `frame`
  // and `children` are taken out beforehand: the first belongs to the inner sprite, and the others
  // follow the picture, as dots and captions do.
  return (
    <RoundButton width={SMALL} colour="purple" {...node}>
      <node y={4} width={56} height={56}>
        <Sprite frame={frame} />
      </node>
      {children as Prefab}
    </RoundButton>
  );
}

/**
 * The parts at the left have fixed places and no Layout, so a wider counter does not push its
 * neighbour away. The tools at the right are a row and close up by themselves.
 */
function TopBar(): Prefab {
  // The order of `tipsSwitchImage` counts: TipsSwitch takes index 0 for off and 1 for on, which
  // makes purple off and yellow on.
  return (
    <node name="_Top" height={104}>
      <EdgeAlign top={0} left={0} right={0} />
      <TipsSwitch tipsSwitchImage={['common/round_purple', 'common/round_yellow']} />
      <PrizePool />
      <node name="Left">
        <EdgeAlign left={0} />
        <BackButton name="_BtnClose" x={56} />
        <Counter name="_CoinInfoBtn" x={216} width={182} kind="coin" label="_Coinlab" plus="AddCoinSpr">
          <BuyCoin />
        </Counter>
        <TextButton
          name="_PrizeBtn"
          x={420}
          width={188}
          height={88}
          colour="yellow"
          indent={60}
          dataID="Match.Prize"
          textSize={28}
        >
          <node x={-56} y={4} width={56} height={56}>
            <Sprite frame="lobby/trophy" />
          </node>
        </TextButton>
      </node>
      <node name="Right">
        <EdgeAlign right={0} />
        <Counter name="_DiamondBtn" x={-95} width={158} kind="gem" label="_Diamondlab" />
      </node>
      <node name="Tools" anchorX={1} height={88}>
        <EdgeAlign right={20} />
        <Layout direction="horizontal" reversed gap={14} />
        <node name="_TipsSwitchBtn" width={88} height={88}>
          <Sprite frame="common/round_yellow" />
          <Button />
          <node width={54} height={54} y={4}>
            <Sprite frame="common/sign_help" />
          </node>
        </node>
        <RoundButton name="_removeBtn" colour="purple" sign="user_minus" active={false} />
      </node>
      <node name="_TipsBg" x={-53} width={380} height={64}>
        <Sprite frame="common/toast" />
        <Caption name="_TipsLab" width={332} height={44} look="number" size={26} />
      </node>
    </node>
  );
}
