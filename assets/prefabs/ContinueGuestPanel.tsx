import { RichText } from '@/engine';
import { ContinueGuestPanel } from '@/login/scene/ContinueGuestPanel';
import { Caption, CloseButton, PopupFrame, TextButton } from '@/ui';

const TEXT = 540;

export default (
  <node name="ContinueGuestPanel">
    <ContinueGuestPanel />
    <PopupFrame width={620} height={640}>
      <CloseButton name="btn_close_blue" x={288} y={298} />
      <Caption
        name="Title"
        y={210}
        width={TEXT}
        height={56}
        look="head"
        size={38}
        dataID="LoginMainLabel.LoginMainLabel_Continue_Sure"
      />
      <node name="dec" y={126} width={TEXT} height={90}>
        <RichText look="body" size={28} overflow="wrap" />
      </node>
      <TextButton
        name="LoginBtn"
        y={14}
        width={420}
        height={104}
        colour="green"
        dataID="label_text.Button_Guest_Facebook"
      />
      <TextButton
        name="GuestPlayBtn"
        y={-106}
        width={420}
        height={104}
        colour="blue"
        dataID="LoginMainLabel.LoginMainLabel_Continue_AsGuest"
      />
      <Caption
        name="Consent"
        y={-222}
        width={TEXT}
        height={96}
        look="small"
        overflow="shrink"
        dataID="LoginMainLabel.LoginMainLabel_Continue_Warning"
      />
    </PopupFrame>
  </node>
);
