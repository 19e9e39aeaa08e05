import { Animation, type Clip, easeInOut, type Prefab, Sprite } from '@/engine';
import { SharePictures } from '@/social/invite/SharePictures';
import { Caption, TextButton, WindowFrame } from '@/ui';

const swaying: Clip = {
  seconds: 2.4,
  loop: true,
  tracks: {
    Gift: {
      rotation: [
        [0, -4],
        [1.2, 4, easeInOut],
        [2.4, -4, easeInOut],
      ],
    },
  },
};

interface Settings {
  /** Key of the title. */
  title?: string;
  picture: string;
  children?: unknown;
}

/** The inside of a window that gives coins for a share or a video. */
export function OfferFrame({ title, picture, children }: Settings): Prefab {
  return (
    <WindowFrame width={620} height={760} title={title}>
      {children as Prefab}
      <node name="Picture" y={130}>
        <Animation clips={{ swaying }} defaultClip="swaying" playOnLoad />
        <node name="Glow" width={400} height={400}>
          <Sprite frame="common/glow" />
        </node>
        <node name="Gift" width={230} height={230}>
          <Sprite frame={picture} />
        </node>
      </node>
      <node name="Coins" y={-44} width={420} height={76}>
        <Sprite frame="common/toast" />
        <node name="Coin" x={-164} width={60} height={60}>
          <Sprite frame="lobby/coin" />
        </node>
        <Caption name="_CountNum" x={-10} y={1} width={190} height={50} look="number" size={38} text="" />
        <Caption
          name="_GoodsName"
          x={142}
          y={1}
          width={110}
          height={50}
          look="number"
          size={26}
          dataID="label_text.Lobby_receive_award_coins"
        />
      </node>
      <Caption name="_HintText" y={-134} width={500} height={76} overflow="wrap" look="head" text="" />
      <TextButton
        name="_BtnGoto"
        y={-242}
        width={360}
        colour="green"
        indent={56}
        dataID="Common.Lobby_Bonus_collecet"
      >
        <node name="_GotoIcon" x={-128} y={4} width={52} height={52}>
          <Sprite frame="common/sign_video" />
        </node>
      </TextButton>
      <SharePictures />
    </WindowFrame>
  );
}
