import { Sprite } from '@/engine';
import { Heading, SetupFrame } from '@/lobby/setup/SetupFrame';
import { MiniMapPanel } from '@/lobby/stakes/MiniMapPanel';
import { CoinRow, StakeCard } from '@/lobby/stakes/StakeCard';
import { StartButton } from '@/lobby/stakes/StartButton';
import { Caption } from '@/ui';

export default (
  <node name="MiniMapPanel" zIndex={1}>
    <MiniMapPanel />
    <SetupFrame title="label_text.Scene_MiniMapOnline_Title">
      <node name="Board" y={290} width={300} height={300}>
        <Sprite frame="boards/small" />
      </node>
      <Caption name="Note" y={114} width={560} height={40} look="body" dataID="Tips.Lobby_mini_tips" />
      <Heading y={56} dataID="label_text.Common_Choose_Bet" />
      <StakeCard y={-130} />
      <CoinRow y={-340} />
      <StartButton />
    </SetupFrame>
  </node>
);
