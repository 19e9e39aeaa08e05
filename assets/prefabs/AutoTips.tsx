import { AutoTips } from '@/core/ui/AutoTips';
import { Label, Layout, link, Sprite } from '@/engine';

export default (
  <node name="AutoTips">
    <AutoTips
      content={link('Content')}
      text={link('Text', Label)}
      picture={link('Picture', Sprite)}
      arrow={link('Arrow')}
    />
    <Layout gap={-4} />
    <node name="Content" width={120} height={72}>
      <Sprite frame="common/tooltip" />
      <node name="Text">
        <Label look="number" size={25} />
      </node>
      <node name="Picture">
        <Sprite />
      </node>
    </node>
    <node name="Arrow" width={52} height={34}>
      <Sprite frame="common/tooltip_arrow" />
    </node>
  </node>
);
