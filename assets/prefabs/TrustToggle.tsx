import { Sprite, Toggle } from '@/engine';
import { Caption } from '@/ui';

export default (
  <node name="TrustToggle" width={282} height={96}>
    <Toggle />
    <Sprite frame="common/button_green" />
    <node x={-104} y={4} width={54} height={54}>
      <Sprite frame="common/sign_robot" />
    </node>
    <Caption
      x={30}
      y={18}
      width={186}
      height={40}
      look="button"
      ground="green"
      size={30}
      dataID="label_text.Game_Online_Auto1"
    />
    <Caption
      x={30}
      y={-16}
      width={186}
      height={32}
      look="label"
      ground="green"
      size={25}
      dataID="label_text.Game_Online_Auto2"
    />
  </node>
);
