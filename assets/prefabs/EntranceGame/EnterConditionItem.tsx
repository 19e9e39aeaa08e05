import { Layout, Sprite } from '@/engine';
import { EnterConditionItem } from '@/lobby/main/EnterConditionItem';
import { Caption } from '@/ui';

export default (
  <node name="EnterConditionItem" width={180} height={44}>
    <EnterConditionItem />
    <Sprite frame="common/toast" />
    <node name="Content" height={36}>
      <Layout direction="horizontal" gap={8} asRead />
      <Caption name="Caption" look="number" size={20} dataID="label_text.Common_Choose_Entry" />
      <Caption name="_EntryGold" look="number" size={22} color={0xffd34d} text="0" />
    </node>
  </node>
);
