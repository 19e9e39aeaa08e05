import { ConstDefine } from '@/core/const/ConstDefine';
import { Layout, type Prefab, Sprite } from '@/engine';
import { Caption, RoundButton, TextButton } from '@/ui';
import { LoadGamesItem } from './LoadGamesItem';

/** One saved game, 572 wide. It is as high as its players need, and hangs from its upper edge. */
export const savedGameCard: Prefab = (
  <node name="LoadGamesItem" anchorY={1} width={572} height={206}>
    <LoadGamesItem />
    <Sprite frame="common/card" />
    <Caption name="_SavedName" x={-78} y={-34} width={372} height={40} look="head" size={27} align="left" />
    <Caption name="_ModelName" x={-78} y={-66} width={372} height={32} look="small" align="left" />
    <node name="_Players" x={-78} y={-88} anchorY={1} width={372}>
      <Layout lines={2} lineGap={6} gap={6} />
      {Array.from({ length: ConstDefine.PLAYER_SIX }, () => (
        <node name="Player" width={180} height={40}>
          <node name="Color" x={-70} width={38} height={38}>
            <Sprite frame="lobby/swatch_blue" />
          </node>
          <Caption name="Name" x={22} width={132} height={36} size={25} align="left" />
        </node>
      ))}
    </node>
    <TextButton
      name="_LoadBtn"
      x={196}
      y={-52}
      colour="blue"
      width={152}
      height={80}
      textSize={30}
      dataID="label_text.LoadGame_Button_Load"
    />
    <RoundButton name="_DeleteBtn" x={196} y={-156} colour="red" sign="trash" width={64} />
  </node>
);
