import { Button, EdgeAlign, Layout, Sprite } from '@/engine';
import { RankPlayerInfo } from '@/social/profile/RankPlayerInfo';
import { Tile } from '@/social/profile/Tile';
import { Caption } from '@/ui';

const WIDTH = 520;

export default (
  <node name="RankPlayerInfo" zIndex={4}>
    <RankPlayerInfo />
    <node name="btn_Close">
      <EdgeAlign left={0} right={0} top={0} bottom={0} />
      <Button />
    </node>
    <node name="_Card" width={WIDTH} height={250}>
      <Sprite frame="common/tooltip" />
      <Caption
        name="_Name"
        x={24 - WIDTH / 2}
        y={80}
        anchorX={0}
        width={230}
        height={44}
        align="left"
        look="number"
        size={30}
        text=""
      />
      <Caption name="_Level" x={24} y={80} width={90} height={40} look="number" size={25} text="" />
      <node name="Coin" x={96} y={80} width={44} height={44}>
        <Sprite frame="lobby/coin" />
      </node>
      <Caption
        name="_Coins"
        x={124}
        y={80}
        anchorX={0}
        width={120}
        height={40}
        align="left"
        look="number"
        size={27}
        text=""
      />
      <node name="_Totals" y={-36} width={WIDTH - 48} height={104}>
        <Layout direction="horizontal" gap={11} fits={false} />
        <Tile width={150} dataID="label_text.InGame_PlayerInfo_Match" />
        <Tile width={150} dataID="label_text.InGame_PlayerInfo_Win" />
        <Tile width={150} dataID="label_text.PersonalInfo_WinRate" />
      </node>
      <node name="_Pointer" width={52} height={34}>
        <Sprite frame="common/tooltip_arrow" />
      </node>
    </node>
  </node>
);
