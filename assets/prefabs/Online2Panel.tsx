import { Heading, Modes, SetupFrame } from '@/lobby/setup/SetupFrame';
import { Online2Panel } from '@/lobby/stakes/Online2Panel';
import { PlayersChoice } from '@/lobby/stakes/PlayersChoice';
import { CoinRow, StakeCard } from '@/lobby/stakes/StakeCard';
import { PowerGiftButton, StartButton } from '@/lobby/stakes/StartButton';

export default (
  <node name="Online2Panel" zIndex={1}>
    <Online2Panel />
    <SetupFrame title="label_text.Scene_Online_Title">
      <Modes />
      <Heading y={298} dataID="label_text.Common_Choose_Number" />
      <PlayersChoice y={188} />
      <Heading y={72} dataID="label_text.Common_Choose_Bet" />
      <StakeCard y={-116} />
      <CoinRow y={-330} />
      <StartButton />
      <PowerGiftButton />
    </SetupFrame>
  </node>
);
