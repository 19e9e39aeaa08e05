import { Sprite } from '@/engine';
import { SharePresentGoods } from '@/rewards/wheel/SharePresentGoods';
import { SharePresentPanel } from '@/rewards/wheel/SharePresentPanel';
import { SharePictures } from '@/social/invite/SharePictures';
import { Caption, CloseButton, TextButton, WindowFrame } from '@/ui';

const WIDTH = 676;
const HEIGHT = 976;
const WHEEL = 560;
const WHEEL_Y = 66;
const pointer = { width: 84, height: 104 };

const sector = (
  <node name="SharePresentGoods">
    <SharePresentGoods />
    <node name="_Picture" y={120} width={80} height={80}>
      <Sprite />
    </node>
    <Caption name="_Count" y={182} width={140} height={40} look="label" ground="purple" size={30} text="" />
  </node>
);

export default (
  <node name="SharePresentPanel" zIndex={3}>
    <SharePresentPanel sector={sector} />
    <WindowFrame width={WIDTH} height={HEIGHT} title="label_text.Lucky_Wheel_Name" close={false}>
      <node name="_Wheel" y={WHEEL_Y} width={WHEEL} height={WHEEL}>
        <Sprite frame="wheel/disc" />
        <node name="_Sectors" />
      </node>
      <node name="_Light" y={WHEEL_Y + 160} width={260} height={260} active={false}>
        <Sprite frame="common/rays" />
      </node>
      <node name="Hub" y={WHEEL_Y} width={120} height={120}>
        <Sprite frame="wheel/hub" />
      </node>
      <node name="_PointerOn" y={WHEEL_Y + WHEEL / 2 + 4} {...pointer}>
        <Sprite frame="wheel/pointer" />
      </node>
      <node name="_PointerOff" y={WHEEL_Y + WHEEL / 2 + 4} {...pointer} active={false}>
        <Sprite frame="wheel/pointer" grey />
      </node>
      <Caption name="_Hint" y={-256} width={560} height={64} overflow="wrap" look="body" text="" />
      <TextButton
        name="_BtnWatch"
        y={-340}
        width={320}
        colour="green"
        indent={52}
        dataID="AdsText.Btn_Lucky_Show_Ad"
      >
        <node name="Video" x={-112} y={4} width={52} height={52}>
          <Sprite frame="common/sign_video" />
        </node>
      </TextButton>
      <node name="_Cooling" x={-56} y={-408} active={false}>
        <Caption
          name="Next"
          x={-50}
          width={300}
          height={36}
          look="body"
          align="right"
          dataID="AdsText.Lab_Lucky_Next"
        />
        <Caption
          name="_CoolTime"
          x={158}
          width={100}
          height={36}
          look="head"
          size={28}
          align="left"
          text=""
        />
      </node>
      <CloseButton name="_CloseBtn" x={WIDTH / 2 - 22} y={HEIGHT / 2 - 22} />
      <SharePictures />
    </WindowFrame>
  </node>
);
