import { RestartBtn } from '@/match/result/RestartBtn';
import { TextButton } from '@/ui';

export default (
  <node name="RestartBtn" width={256} height={96}>
    <RestartBtn />
    <TextButton name="_restart" width={256} colour="green" dataID="label_text.Button_Common_Restart" />
  </node>
);
