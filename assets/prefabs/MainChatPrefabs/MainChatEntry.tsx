import { Button, Sprite } from '@/engine';
import { MainChatEntry } from '@/lobby/chat/MainChatEntry';
import { Caption, Dot } from '@/ui';

const WIDTH = 680;
/** Where the texts begin. */
const LEFT = 82 - WIDTH / 2;

export default (
  <node name="MainChatEntry" width={WIDTH} height={64}>
    <MainChatEntry />
    <node name="_Bg" width={WIDTH} height={64} touchMargin={13}>
      <Button />
      <Sprite frame="common/strip" />
    </node>
    <node name="_ChannelSpr" x={42 - WIDTH / 2} width={46} height={46}>
      <Sprite frame="lobby/world" />
    </node>
    <Caption name="_ChannelLab" x={LEFT} anchorX={0} look="number" size={22} align="left" active={false} />
    <Caption
      name="_ChatTips"
      x={LEFT}
      anchorX={0}
      width={500}
      height={40}
      look="number"
      size={26}
      align="left"
    />
    <Caption name="_ChatName" x={LEFT} anchorX={0} look="number" size={26} align="left" />
    <Caption
      name="_ChatMsg"
      x={LEFT}
      anchorX={0}
      width={400}
      height={40}
      look="number"
      size={26}
      align="left"
      overflow="cut"
    />
    <node name="Talk" x={WIDTH / 2 - 40} width={46} height={46}>
      <Sprite frame="lobby/chat" />
    </node>
    <Dot name="_ChatRedDot" x={WIDTH / 2 - 20} y={20} />
  </node>
);
