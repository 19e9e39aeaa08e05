import { type Prefab, Sprite } from '@/engine';
import { AdConfirmAlert } from '@/rewards/AdConfirmAlert';
import { Caption, Card, CloseButton, PopupFrame, Progress, Ribbon, TextButton } from '@/ui';

const WIDTH = 600;
const HEIGHT = 620;
const NUM = { look: 'number', color: 0xc25e00, text: '' } as const;

function Item({ frame, x }: { frame: string; x: number }): Prefab {
  return (
    <Card name="Item" x={x} width={148} height={176}>
      <node name="Icon" y={18} width={104} height={104}>
        <Sprite frame={frame} />
      </node>
      <Caption name="Num" y={-56} width={130} height={44} size={34} {...NUM} />
    </Card>
  );
}

export default (
  <node name="AdConfirmAlert" zIndex={10}>
    <AdConfirmAlert />
    <PopupFrame width={WIDTH} height={HEIGHT}>
      <Ribbon y={HEIGHT / 2 - 10} width={440} title="label_text.Ads_watchAd_Title" />
      <CloseButton name="btn_Close" x={WIDTH / 2 - 18} y={HEIGHT / 2 - 18} />
      <node name="_Picture" y={96}>
        <node name="Glow" y={20} width={300} height={300}>
          <Sprite frame="common/glow" />
        </node>
        <node name="_PictureIcon" y={26} width={170} height={170}>
          <Sprite frame="lobby/coins" />
        </node>
        <Caption name="_PictureNum" y={-92} width={300} height={52} size={44} {...NUM} />
      </node>
      <node name="_Items" y={82} active={false}>
        <Item frame="power/item_control" x={-164} />
        <Item frame="power/item_double" x={0} />
        <Item frame="power/item_shield" x={164} />
      </node>
      <node name="_Task" y={92} active={false}>
        <node name="Icon" y={26} width={150} height={150}>
          <Sprite frame="lobby/tasks" />
        </node>
        <Progress name="Bar" y={-82} width={340} colour="green" progress={0.6} />
        <Caption name="_TaskNum" x={212} y={-82} width={70} height={44} size={34} {...NUM} />
      </node>
      <Caption name="_Text" y={-82} width={480} height={104} overflow="wrap" look="head" size={30} text="" />
      <TextButton
        name="_ConfirmBtn"
        y={-198}
        width={340}
        colour="green"
        indent={56}
        dataID="label_text.Ads_watchAd_Title"
      >
        <node name="Video" x={-120} y={4} width={52} height={52}>
          <Sprite frame="common/sign_video" />
        </node>
      </TextButton>
    </PopupFrame>
  </node>
);
