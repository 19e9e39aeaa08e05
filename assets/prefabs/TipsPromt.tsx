import { TipsPromt } from '@/core/ui/TipsPromt';
import { Label, Layout, link, Sprite } from '@/engine';

export default (
  <node name="TipsPromt" active={false}>
    <TipsPromt content={link('Content')} arrow={link('Arrow')} text={link('Text', Label)} />
    <node name="Content" y={30} anchorY={0}>
      <Sprite frame="common/tooltip" />
      <Layout padding={16} />
      <node name="Text">
        <Label look="number" size={25} overflow="wrap" />
      </node>
    </node>
    <node name="Arrow" y={17} width={52} height={34}>
      <Sprite frame="common/tooltip_arrow" />
    </node>
  </node>
);
