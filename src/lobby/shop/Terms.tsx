import { type NodeSettings, type Prefab, RichText } from '@/engine';
import { LocalizedLabel } from '@/text/LocalizedLabel';

/** What a purchase for money is subject to. Its link calls `handler` of the window. */
export function Terms({
  width = 388,
  height = 84,
  align,
  ...node
}: NodeSettings & Pick<Partial<RichText>, 'align'>): Prefab {
  return (
    <node {...node} width={width} height={height}>
      <RichText look="body" size={20} overflow="wrap" align={align ?? 'center'} />
      <LocalizedLabel dataID="EndlessGfit.Pay_Compliance_Tip" />
    </node>
  );
}
