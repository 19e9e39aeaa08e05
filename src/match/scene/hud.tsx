import { Button, EdgeAlign, Layout, type Prefab, Sprite } from '@/engine';
import { BackButton, Background, Caption, Counter, RoundButton } from '@/ui';
import { Hollows, SafeStars, StartStars } from '../board/BoardNodes';
import type { BoardName } from '../state/boardGeometry';
import { CheckboardPanel } from './CheckboardPanel';
import { ThemeView } from './ThemeView';
import { TipsSwitch } from './TipsSwitch';

const forEveryBoard = (make: (props: { board: BoardName }) => Prefab): Record<BoardName, Prefab> => ({
  classic: make({ board: 'classic' }),
  small: make({ board: 'small' }),
  five: make({ board: 'five' }),
  six: make({ board: 'six' }),
});

/** The bars and the board of a match. The prefab of the scene names it "CheckboardPanel". */
export function Hud(): Prefab {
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
      <node name="_boardBase">
        <Sprite />
      </node>
      <node name="_checkerboard">
        <Sprite />
      </node>
      <node name="_CheckerboardFrame" width={720} active={false}>
        <Sprite />
      </node>
      <TopBar />
      <node name="_Bottom" width={720} height={104}>
        <EdgeAlign bottom={0} />
        <node name="_restartNode" />
      </node>
    </node>
  );
}

function TopBar(): Prefab {
  return (
    <node name="_Top" width={720} height={104}>
      <EdgeAlign top={0} />
      <TipsSwitch tipsSwitchImage={['common/round_purple', 'common/round_yellow']} />
      <BackButton name="_BtnClose" x={-304} />
      <Counter name="_CoinInfoBtn" x={-140} width={174} kind="coin" label="_Coinlab" />
      <Counter name="_DiamondBtn" x={265} width={158} kind="gem" label="_Diamondlab" />
      <node name="Tools" x={340} anchorX={1} height={88}>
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
