import { Animation, EdgeAlign, link, Sprite } from '@/engine';
import { PropsSharePanel } from '@/match/power/windows/PropsSharePanel';
import { Caption, Cover, opening, TextButton } from '@/ui';

const WIDTH = 560;
const HEIGHT = 364;
const things = ['lobby/double', 'lobby/target', 'lobby/shield'];

const Things = ({ y, size }: { y: number; size: number }) => (
  <>
    {things.map((frame, index) => (
      <node x={(index - 1) * size * 1.2} y={y} width={size} height={size}>
        <Sprite frame={frame} />
      </node>
    ))}
  </>
);

export default (
  <node name="PropsSharePanel" zIndex={6}>
    <PropsSharePanel
      shareBtn={link('_Top/_ShowAnimation/Frame/Share')}
      promptLabel={link('_Top/_ShowAnimation/Frame/promptLabel')}
      closeBtn={link('closeBtn')}
      SharePic={link('SharePic')}
    />
    <Cover name="closeBtn" />
    <node name="_Top" width={WIDTH} height={HEIGHT}>
      <EdgeAlign bottom={130} />
      <node name="_ShowAnimation">
        <Animation clips={{ open: opening('Frame', 'Frame') }} defaultClip="open" playOnLoad />
        <node name="Frame" width={WIDTH} height={HEIGHT}>
          <Sprite frame="common/popup" />
          <Caption
            name="title"
            y={104}
            width={460}
            height={80}
            overflow="wrap"
            look="head"
            size={28}
            dataID="label_text.Common_Game_Props_sharetogetprops_title"
          />
          <Things y={20} size={72} />
          <TextButton
            name="Share"
            y={-84}
            colour="green"
            dataID="label_text.Common_Game_Props_sharetogetprops_share"
          />
          <Caption
            name="promptLabel"
            y={-84}
            width={460}
            height={70}
            overflow="wrap"
            dataID="label_text.Common_Game_Props_sharetogetprops_aftershare"
            active={false}
          />
        </node>
      </node>
    </node>
    <node name="SharePic" width={600} height={400} active={false}>
      <Sprite frame="lobby/tile_power" />
      <Things y={-130} size={96} />
    </node>
  </node>
);
