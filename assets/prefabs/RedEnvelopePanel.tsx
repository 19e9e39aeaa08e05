import { Animation, type Clip, easeInOut, type Prefab, Sprite } from '@/engine';
import { RedEnvelopePanel } from '@/lobby/activities/RedEnvelopePanel';
import { Caption, TextButton, WindowFrame } from '@/ui';

const breathing: Clip = {
  seconds: 2.4,
  loop: true,
  tracks: {
    Envelope: {
      rotation: [
        [0, -4],
        [1.2, 4, easeInOut],
        [2.4, -4, easeInOut],
      ],
    },
    Rays: {
      rotation: [
        [0, 0],
        [2.4, 30],
      ],
    },
  },
};

/** A picture for the friend who is asked. */
function ShareImage({ ground, picture }: { ground: string; picture: string }): Prefab {
  return (
    <node name="ShareImage" width={600} height={314} active={false}>
      <Sprite frame={ground} />
      <node name="Rays" y={24} width={300} height={300}>
        <Sprite frame="common/rays" />
      </node>
      <node name="Picture" y={30} width={180} height={180}>
        <Sprite frame={picture} />
      </node>
      <Caption
        name="Text"
        y={-104}
        width={520}
        height={70}
        look="title"
        size={50}
        dataID="RedEnvelope.HB_Image_Text"
      />
    </node>
  );
}

export default (
  <node name="RedEnvelopePanel" zIndex={4}>
    <RedEnvelopePanel />
    <WindowFrame height={860} title="RedEnvelope.HB_Bag_Title">
      <node name="Picture" y={150}>
        <Animation clips={{ breathing }} defaultClip="breathing" playOnLoad />
        <node name="Rays" width={380} height={380}>
          <Sprite frame="common/glow" />
        </node>
        <node name="Envelope" width={250} height={250}>
          <Sprite frame="large/envelope" />
        </node>
      </node>
      <node name="Coins" y={-24} width={420} height={76}>
        <Sprite frame="common/toast" />
        <node name="Coin" x={-164} width={60} height={60}>
          <Sprite frame="lobby/coin" />
        </node>
        <Caption name="_Text3" x={30} y={1} width={310} height={50} look="number" size={36} text="" />
      </node>
      <Caption name="_Text1" y={-112} width={540} height={76} overflow="wrap" look="head" size={30} text="" />
      <Caption
        name="_Tips"
        y={-112}
        width={540}
        height={76}
        overflow="wrap"
        look="head"
        size={30}
        dataID="RedEnvelope.HB_NoOpen_Tips1"
      />
      <TextButton name="_BtnOpen" y={-220} width={340} colour="green" dataID="RedEnvelope.HB_Btn_Open" />
      <TextButton
        name="_BtnShare"
        y={-220}
        width={340}
        colour="green"
        dataID="RedEnvelope.HB_Btn_Open_noinvite"
      />
      <Caption
        name="Text2"
        y={-324}
        width={540}
        height={76}
        overflow="wrap"
        look="body"
        size={24}
        dataID="RedEnvelope.HB_NoOpen_Tips2"
      />
      <node name="_ShareImages">
        <ShareImage ground="common/tile_red" picture="large/envelope" />
        <ShareImage ground="common/tile_purple" picture="large/coins" />
      </node>
    </WindowFrame>
  </node>
);
