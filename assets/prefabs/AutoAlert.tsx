import { AutoAlert } from '@/core/ui/AutoAlert';
import { AlertFrame } from '@/ui';

export default (
  <node name="AutoAlert" zIndex={10}>
    <AutoAlert />
    <AlertFrame
      single="label_text.Button_Common_Confirm"
      confirm="label_text.Button_Common_Yes"
      cancel="label_text.Button_Common_No"
    >
      <node name="_MessageSpr" active={false} />
    </AlertFrame>
  </node>
);
