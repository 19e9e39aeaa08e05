import { Button, type Prefab, Sprite } from '@/engine';
import { Heading, SetupFrame } from '@/lobby/setup/SetupFrame';
import { OnlineSelectPanel } from '@/lobby/stakes/OnlineSelectPanel';
import { PlayersChoice } from '@/lobby/stakes/PlayersChoice';
import { CoinRow, StakeCard } from '@/lobby/stakes/StakeCard';
import { PowerGiftButton, StartButton } from '@/lobby/stakes/StartButton';
import { Caption } from '@/ui';

/** How many cards the player has, and the way to more. */
function Cards(): Prefab {
  return (
    <node name="_BtnCardInfo" width={176} height={56} touchMargin={12}>
      <Sprite frame="common/counter_gem" />
      <Button />
      <node name="Icon" x={-68} width={60} height={60}>
        <Sprite frame="lobby/card" />
      </node>
      <Caption name="_Cardlab" x={4} width={72} height={40} look="number" text="0" />
      <node name="Plus" x={64} width={48} height={48}>
        <Sprite frame="common/plus" />
      </node>
      <CardHint />
    </node>
  );
}

/** What the cards are for. */
function CardHint(): Prefab {
  return (
    <node name="_CardQiPao" y={-92} width={300} height={96} active={false}>
      <Sprite frame="common/tooltip" />
      <Caption name="Text" y={20} width={260} height={32} look="number" size={22} dataID="Shop.Cards_Buy" />
      {['double', 'target', 'shield'].map((item, index) => (
        <node name="Item" x={(index - 1) * 56} y={-18} width={44} height={44}>
          <Sprite frame={`lobby/${item}`} />
        </node>
      ))}
    </node>
  );
}

export default (
  <node name="OnlineSelectPanel" zIndex={1}>
    <OnlineSelectPanel />
    <SetupFrame titleName="_TitleLabel1">
      <Heading y={392} dataID="label_text.Common_Choose_Number" />
      <PlayersChoice y={274} />
      <Heading y={142} dataID="label_text.Common_Choose_Bet" />
      <StakeCard y={-40} />
      <CoinRow y={-262}>
        <Cards />
      </CoinRow>
      <StartButton />
      <PowerGiftButton />
    </SetupFrame>
  </node>
);
