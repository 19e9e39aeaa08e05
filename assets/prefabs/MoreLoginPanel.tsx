import { Button, type Prefab, RichText } from '@/engine';
import { MoreLoginPanel } from '@/login/scene/MoreLoginPanel';
import { LocalizedLabel } from '@/text';
import { Caption, PopupFrame, TextButton } from '@/ui';

const BUTTON = { width: 420, height: 104, textSize: 40 };
const TEXT = 540;

function Words({
  name,
  dataID,
  ...node
}: {
  name: string;
  y: number;
  height: number;
  dataID?: string;
}): Prefab {
  return (
    <node name={name} width={TEXT} {...node}>
      <RichText look="body" size={30} overflow="shrink" />
      {dataID && <LocalizedLabel dataID={dataID} />}
    </node>
  );
}

export default (
  <node name="MoreLoginPanel">
    <MoreLoginPanel />
    <PopupFrame width={620} height={620} close>
      <node name="SelectLoginMethod">
        <Caption
          name="Title"
          y={216}
          width={TEXT}
          height={56}
          look="head"
          size={38}
          dataID="LoginMainLabel.LoginMainLabel_Select"
        />
        <TextButton
          name="_BtnMoreFBLogin"
          y={96}
          {...BUTTON}
          colour="green"
          dataID="LoginMainLabel.LoginMainLabel_Facebook"
        />
        <TextButton
          name="_BtnMoreGoogleLogin"
          y={-30}
          {...BUTTON}
          colour="blue"
          dataID="LoginMainLabel.LoginMainLabel_Google"
        />
        <TextButton
          name="_BtnMoreGuestLogin"
          y={-156}
          {...BUTTON}
          colour="purple"
          dataID="LoginMainLabel.LoginMainLabel_Guest"
        />
      </node>
      <node name="GuestMethod" active={false}>
        <Caption
          name="Title"
          y={216}
          width={TEXT}
          height={56}
          look="head"
          size={38}
          dataID="LoginMainLabel.LoginMainLabel_Continue_Sure"
        />
        <Words name="Without" y={140} height={48} dataID="LoginMainLabel.FacebookConnect_Content4" />
        <Words name="_Contents" y={28} height={150} />
        <TextButton
          name="_BtnMoreFB"
          y={-120}
          {...BUTTON}
          colour="green"
          dataID="label_text.Button_Guest_Facebook"
        />
        <node name="_BtnMoreGuest" y={-226} width={TEXT} height={56} touchMargin={20}>
          <RichText look="body" size={30} overflow="shrink" />
          <LocalizedLabel dataID="LoginMainLabel.LoginMainLabel_Continue" />
          <Button />
        </node>
      </node>
    </PopupFrame>
  </node>
);
