/*
 * Lays out the bar as a tree of nodes and puts PlayerBar on its root. The names tie them together:
 * _PlayerIcon, _NickNameLab, _LevelLabel, _LevelProgress and the two labels given to the counters
 * are also the fields of PlayerBar, so a name has to change in both places.
 */
import { EdgeAlign, type Prefab, Sprite } from '@/engine';
import { BuyCoin } from '@/shop/BuyCoin';
import { Caption, Counter, Progress, RoundButton } from '@/ui';
import { GemOffer } from './GemOffer';
import { PlayerBar } from './PlayerBar';

/** So far the bar goes on above its place, behind what a phone draws there. */
const BEYOND = 160;

/** The player, his balances and the settings. */
export function TopBar(): Prefab {
  // Two nodes share the work: placeBars finds "Top" by name and sets its distance from the edge,
  // while the clip in entering slides "Top/Bar" by its y. "Bar" is therefore aligned at its sides
  // only.
  return (
    <node name="Top" height={128}>
      <PlayerBar />
      <EdgeAlign top={0} left={0} right={0} />
      <node name="Bar" height={128}>
        <EdgeAlign left={0} right={0} />
        <node name="Ground">
          <EdgeAlign left={0} right={0} top={-BEYOND} bottom={0} />
          <Sprite frame="common/bar_top" />
        </node>
        <Player />
        <Counter name="_CoinInfoBtn" kind="coin" x={1} y={8} width={174} label="_Coinlab" plus="AddCoinSpr">
          <BuyCoin />
        </Counter>
        <Counter
          name="_DiamondBtn"
          kind="gem"
          x={186}
          y={8}
          width={160}
          label="_Diamondlab"
          plus="AddDiamondSpr"
        >
          <GemOffer />
        </Counter>
        <RoundButton
          name="_BtnSet"
          colour="purple"
          sign="settings"
          x={312}
          y={10}
          width={80}
          touchMargin={8}
        />
      </node>
    </node>
  );
}

function Player(): Prefab {
  // The frame follows the picture and has the same centre, so its 108 units surround the picture's
  // 84.
  return (
    <node name="_BtnPlayer" x={-228} y={4} width={256} height={108}>
      <node name="_PlayerIcon" x={-68} width={84} height={84}>
        <Sprite frame="image/img_avatar_guest" />
      </node>
      <node name="Frame" x={-68} width={108} height={108}>
        <Sprite frame="common/frame_yellow" />
      </node>
      <Caption name="_NickNameLab" x={57} y={28} width={130} height={40} look="number" align="left" />
      <Progress name="_LevelProgress" x={56} y={-10} width={128}>
        <Caption name="_LevelLabel" y={1} width={110} height={30} look="label" size={25} />
      </Progress>
    </node>
  );
}
