import { Animation, Button, type Clip, Sprite } from '@/engine';
import { LuckSevenPanel } from '@/lobby/activities/LuckSevenPanel';
import { LuckyDiceTestStrip } from '@/lobby/activities/LuckyDiceTester';
import { FreeRolls, RANGE, RangeCard } from '@/lobby/activities/RangeCard';
import { Caption, Counter, RoundButton, WindowFrame } from '@/ui';

/** Apart from each other. */
const STEP = RANGE.width + 10;
const HEIGHT = 1090;

/** Points at one range after the other. */
const pointing: Clip = {
  seconds: 4.5,
  loop: true,
  tracks: {
    '': {
      x: [0, 1, 2].flatMap((place) => [
        [place * 1.5, (place - 1) * STEP] as const,
        [place * 1.5 + 1.49, (place - 1) * STEP] as const,
      ]),
      opacity: [0, 1, 2].flatMap((place) => [
        [place * 1.5, 0] as const,
        [place * 1.5 + 0.4, 255] as const,
        [place * 1.5 + 1, 255] as const,
        [place * 1.5 + 1.49, 0] as const,
      ]),
    },
  },
};

const turning: Clip = {
  seconds: 0.6,
  loop: true,
  tracks: {
    Dice: {
      rotation: [
        [0, 0],
        [0.6, 360],
      ],
    },
  },
};

export default (
  <node name="LuckSevenPanel">
    <LuckSevenPanel />
    <WindowFrame width={680} height={HEIGHT} title="label_text.Lucky_Dice">
      <Counter kind="coin" x={-150} y={404} width={250} label="_GoldNum" plus="_BuyGold" />
      <RoundButton name="_Exclamation" x={246} y={404} width={76} colour="blue" sign="help" />
      <node name="Sums" y={318} width={580} height={64}>
        <Sprite frame="common/toast" />
        <node name="_ShowSums">
          {[-3, -2, -1, 0, 1, 2, 3].map((place) => (
            <node name="Sum" x={place * 76}>
              <Caption name="Label" width={64} height={44} look="number" size={34} text="" />
            </node>
          ))}
        </node>
      </node>
      <RangeCard name="_BtnGroup0" x={-STEP} y={122} />
      <RangeCard name="_BtnGroup1" y={122} />
      <RangeCard name="_BtnGroup2" x={STEP} y={122} />
      <node name="_Guide" y={-20} width={96} height={96} rotation={-90} zIndex={1} active={false}>
        <Sprite frame="lobby/hand" />
        <Animation clips={{ pointing }} defaultClip="pointing" playOnLoad />
      </node>
      <FreeRolls y={-76} />
      <RoundButton name="_MinusCoins" x={-210} y={-176} colour="blue" sign="minus" />
      <node name="Stake" y={-176} width={290} height={84}>
        <Sprite frame="common/well" />
        <node name="Coin" x={-96} width={60} height={60}>
          <Sprite frame="lobby/coin" />
        </node>
        <Caption name="_CoinsChange" x={26} y={2} width={180} height={50} look="head" size={38} text="" />
      </node>
      <RoundButton name="_AugmentCoins" x={210} y={-176} colour="blue" sign="plus" />
      <node name="_RoleDice" y={-354} width={400} height={180}>
        <Sprite frame="large/button_green" />
        <Button pressedFrame="large/button_green_down" disabledFrame="large/button_off" />
        <node name="Dice1" x={-62} y={8} width={104} height={104} rotation={-10}>
          <Sprite frame="dice/img_default_dice_3_playing" />
        </node>
        <node name="Dice2" x={62} y={8} width={104} height={104} rotation={12}>
          <Sprite frame="dice/img_default_dice_4_playing" />
        </node>
        <node name="_rollFreeSpr" x={168} y={76} width={130} height={60} active={false}>
          <Sprite frame="common/toast" />
          <node name="Ticket" x={-30} width={48} height={48}>
            <Sprite frame="lobby/ticket" />
          </node>
          <Caption
            name="_rollFreeCount"
            x={26}
            y={1}
            width={60}
            height={40}
            look="number"
            size={30}
            text=""
          />
        </node>
      </node>
      <node name="_BeginRoll" y={-354} active={false}>
        <Animation clips={{ turning }} defaultClip="turning" playOnLoad />
        <node name="Dice" width={120} height={120}>
          <Sprite frame="common/spinner" />
        </node>
      </node>
      <LuckyDiceTestStrip y={-HEIGHT / 2 - 46} />
    </WindowFrame>
  </node>
);
