import { Button, EdgeAlign, Layout, link, type Prefab, Sprite, Toggle, TouchBlocker } from '@/engine';
import { LaunchScene } from '@/login/scene/LaunchScene';
import { Login } from '@/login/scene/Login';
import { Caption, CloseButton, RoundButton, Spinner, TextButton } from '@/ui';

const BUTTON = { width: 392, height: 104, textSize: 42 };

/** What logging in with Facebook brings. */
function Award(): Prefab {
  return (
    <node name="_LoginAward" y={258} width={392} height={72}>
      <Sprite frame="common/tooltip" />
      <node name="Arrow" y={-50} width={52} height={34}>
        <Sprite frame="common/tooltip_arrow" />
      </node>
      <node name="Coin" x={-152} width={60} height={60}>
        <Sprite frame="lobby/coin" />
      </node>
      <Caption name="_CoinsNum" x={28} y={3} width={288} height={52} look="number" />
    </node>
  );
}

function Link({ name, dataID }: { name: string; dataID: string }): Prefab {
  return (
    <Caption name={name} height={40} touchMargin={20} look="small" color={0xffd34d} dataID={dataID}>
      <Button />
    </Caption>
  );
}

/** The player's consent, without which nobody is logged in. */
function Consent(): Prefab {
  const words = { height: 40, look: 'small', color: 0xffffff } as const;
  return (
    <node name="Consent" y={-216} width={640} height={112}>
      <Sprite frame="common/toast" />
      <Layout fits={false} />
      <node name="Accepted" width={640} height={52}>
        <Layout direction="horizontal" gap={12} fits={false} />
        <node name="_PrivacyPolicyToggle" width={48} height={48} touchMargin={20}>
          <Toggle checkMark={link('Checked')} uncheckedMark={link('Unchecked')} />
          <node name="Unchecked" width={48} height={48}>
            <Sprite frame="common/round_off" />
          </node>
          <node name="Checked" width={48} height={48}>
            <Sprite frame="common/check" />
          </node>
        </node>
        <Caption name="Join1" {...words} dataID="PrivacyPolicy.PrivacyPolicy_join1" />
      </node>
      <node name="Links" width={640} height={40}>
        <Layout direction="horizontal" gap={12} fits={false} />
        <Link name="_PrivacyBtn" dataID="PrivacyPolicy.PrivacyPolicy_join2" />
        <Caption name="Join3" {...words} dataID="PrivacyPolicy.PrivacyPolicy_join3" />
        <Link name="_QuorvelBtn" dataID="PrivacyPolicy.PrivacyPolicy_join4" />
      </node>
    </node>
  );
}

export default (
  <LaunchScene>
    <Login />
    <node name="_LoginPanel" y={-230} active={false}>
      <Award />
      <TextButton
        name="_BtnFixedLogin"
        y={146}
        {...BUTTON}
        colour="green"
        dataID="LoginMainLabel.LoginMainLabel_Facebook"
      />
      <TextButton
        name="_BtnDynamicLogin"
        y={30}
        {...BUTTON}
        colour="blue"
        dataID="LoginMainLabel.LoginMainLabel_Google"
      />
      <TextButton name="_BtnMore" y={-86} {...BUTTON} colour="purple" dataID="LoginMainLabel.More" />
      <Consent />
      <TextButton
        name="OfflinePlayBtn"
        y={-332}
        width={320}
        height={88}
        colour="purple"
        textSize={32}
        dataID="LoginMainLabel.Play_Offline"
      />
    </node>
    <RoundButton name="_BtnLanguage" colour="purple" sign="globe">
      <EdgeAlign top={20} right={20} />
    </RoundButton>
    <node name="_MaskLogin" active={false} width={6000} height={6000}>
      <TouchBlocker />
      <Spinner y={-240} />
      <CloseButton name="_BtnBack" y={-420} />
    </node>
  </LaunchScene>
);
