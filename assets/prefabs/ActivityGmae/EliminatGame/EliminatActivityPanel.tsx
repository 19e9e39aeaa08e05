import {
  Animation,
  type Clip,
  EdgeAlign,
  easeOut,
  Layout,
  type Prefab,
  Sprite,
  TouchBlocker,
} from '@/engine';
import { EliminatGamePanel } from '@/lobby/activities/fish/EliminatGamePanel';
import { FishBoard } from '@/lobby/activities/fish/FishBoard';
import { LaidItem } from '@/lobby/activities/fish/LaidItem';
import { BackButton, Background, Caption, Chip, Counter, RoundButton, Spread, TextButton } from '@/ui';

const BET = { width: 110, height: 224 };

/** A plus above, a minus below, and between them what they change. */
function Bet({ name, add, subtract, children }: BetSettings): Prefab {
  return (
    <node name={name} {...BET}>
      <Sprite frame="common/card" />
      <RoundButton name={add} y={80} width={56} colour="green" sign="plus" />
      <RoundButton name={subtract} y={-76} width={56} colour="red" sign="minus" />
      {children as Prefab}
    </node>
  );
}

interface BetSettings {
  name: string;
  add: string;
  subtract: string;
  children: unknown;
}

const bet: Prefab = (
  <Bet name="LaidItem" add="_BtnAdd" subtract="_BtnSubtract">
    <LaidItem />
    <node name="_Icon" y={19} width={62} height={62}>
      <Sprite />
    </node>
    <Caption name="_Money" y={-29} width={96} height={32} look="head" size={27} text="0" />
  </Bet>
);

const opening: Clip = {
  seconds: 0.15,
  tracks: {
    '': {
      opacity: [
        [0, 0],
        [0.15, 255],
      ],
    },
  },
};

/** More has been won. */
const growing: Clip = {
  seconds: 0.3,
  tracks: {
    '': {
      scale: [
        [0, 1.35],
        [0.3, 1, easeOut],
      ],
    },
  },
};

export default (
  <node name="EliminatGamePanel" fadesWhole>
    <EliminatGamePanel LaidItem={bet} />
    <Animation clips={{ opening }} defaultClip="opening" />
    <TouchBlocker />
    <Background picture="sea" />
    <node name="Screen" width={720}>
      <EdgeAlign top={0} bottom={0} />
      <Spread least={8} />
      <node name="Top" width={720} height={92}>
        <BackButton name="_BtnReturn" x={-296} />
        <Caption
          name="Title"
          x={-126}
          width={206}
          height={60}
          look="title"
          ground="blue"
          size={40}
          dataID="EliminatGame.Game_Name"
        />
        <Counter kind="coin" x={118} width={226} label="_Coinlab" plus="_BtnCoin" />
        <RoundButton name="_BtnRule" x={296} colour="blue" sign="help" />
      </node>
      <node name="Win" width={440} height={64}>
        <Sprite frame="common/toast" />
        <Caption
          name="Name"
          x={-126}
          y={2}
          width={140}
          height={44}
          look="number"
          color={0xffd34d}
          size={34}
          dataID="EliminatGame.Win"
        />
        <node name="Coin" x={-22} width={52} height={52}>
          <Sprite frame="lobby/coin" />
        </node>
        <Caption
          name="_AwardNum"
          x={16}
          y={2}
          anchorX={0}
          width={180}
          height={48}
          look="number"
          size={38}
          align="left"
          text="0"
        >
          <Animation clips={{ growing }} defaultClip="growing" />
        </Caption>
      </node>
      <FishBoard scale={1.14} />
      <node name="_LaidBg" height={BET.height}>
        <Layout direction="horizontal" gap={6} />
        <Bet name="_Allin" add="_BtnAllAdd" subtract="_BtnAllSubtract">
          <Caption
            name="Name"
            y={2}
            width={96}
            height={70}
            look="head"
            size={27}
            overflow="wrap"
            dataID="EliminatGame.AllIn"
          />
        </Bet>
      </node>
      <node name="Bottom" width={720} height={100}>
        <node name="Stake" x={-240} width={196} height={64}>
          <Sprite frame="common/toast" />
          <node name="Coin" x={-64} width={48} height={48}>
            <Sprite frame="lobby/coin" />
          </node>
          <Caption name="_AllMoney" x={24} y={2} width={120} height={44} look="number" size={32} text="0" />
        </node>
        <TextButton
          name="_BtnStart"
          width={250}
          colour="green"
          label="_StartText"
          textSize={44}
          dataID="EliminatGame.Start"
        />
        <Chip name="_TogAuto" x={240} width={180} height={72} dataID="EliminatGame.Auto" />
      </node>
    </node>
  </node>
);
