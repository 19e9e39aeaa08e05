import { Tips } from '@/core/ui/Tips';
import { Label, link, Sprite } from '@/engine';
import { Cover } from '@/ui';

export default (
  <node name="Tips">
    <Tips
      group={link('TipsManage')}
      cover={link('Mask')}
      background={link('TipsBg')}
      label={link('ShowBgText', Label)}
      expression={link('Expression')}
    />
    <Cover name="Mask" active={false} />
    <node name="TipsManage" active={false}>
      <node name="TipsBg" width={200} height={72}>
        <Sprite frame="common/toast" />
      </node>
      <node name="Expression" y={92} width={96} height={96}>
        <Sprite />
      </node>
      <node name="ShowBgText" width={560}>
        <Label look="number" overflow="wrap" />
      </node>
    </node>
  </node>
);
