import { EdgeAlign, Layout, link, Mask, type Prefab, ScrollView, Sprite } from '@/engine';
import { AnnouncementPanel } from '@/lobby/notice/AnnouncementPanel';
import {
  Caption,
  CloseButton,
  FittingPanel,
  OnEdge,
  Popping,
  PRIZE,
  Ribbon,
  Tab,
  TabBar,
  TextButton,
} from '@/ui';
import { MoreBelow } from '@/ui/MoreBelow';

const WIDTH = 660;
const INSIDE = 572;
/** Room of the text at the left and right, above and below. */
const MARGIN = 20;

const cell = (
  <node name="Gift" width={130} height={130}>
    <node name="Icon" y={16} width={92} height={92}>
      <Sprite />
    </node>
    <Caption name="Count" y={-46} width={130} height={36} look="number" size={28} color={PRIZE} text="" />
  </node>
);

/** Things side by side; where they are too many, they scroll. */
function Row({ name, height }: { name: string; height: number }): Prefab {
  return (
    <node name="Row" width={INSIDE - 4} height={height}>
      <Mask />
      <ScrollView content={link(name)} horizontal vertical={false} />
      <node name={name} height={height}>
        <Layout direction="horizontal" />
      </node>
    </node>
  );
}

function Text(): Prefab {
  return (
    <node name="_Card" width={INSIDE} height={300}>
      <Sprite frame="common/card" />
      <node name="_View">
        <EdgeAlign left={MARGIN} right={MARGIN} top={MARGIN} bottom={MARGIN} />
        <Mask />
        <ScrollView content={link('_Text')} />
        <MoreBelow content={link('_Text')} sign={link('More')} />
        <Caption
          name="_Text"
          anchorY={1}
          width={INSIDE - 2 * MARGIN}
          size={28}
          align="left"
          overflow="wrap"
          text=""
        />
        <node name="More" width={52} height={34} active={false}>
          <EdgeAlign right={0} bottom={0} />
          <Sprite frame="common/tooltip_arrow" />
        </node>
      </node>
    </node>
  );
}

export default (
  <node name="AnnouncementPanel" zIndex={4}>
    <AnnouncementPanel tab={<Tab name="Tab" width={172} group="announcements" text="" />} cell={cell} />
    <Popping width={WIDTH} height={0}>
      <FittingPanel width={WIDTH} inside={INSIDE} gap={14}>
        <node name="Heading" width={INSIDE} height={2}>
          <OnEdge height={2}>
            <Ribbon width={500} titleName="_Title" />
            <CloseButton name="_Close" x={WIDTH / 2 - 22} />
          </OnEdge>
        </node>
        <TabBar name="_Tabs" width={INSIDE}>
          <Row name="_TabRow" height={72} />
        </TabBar>
        <node name="_Banner" width={INSIDE} height={220}>
          <Sprite frame="common/tile_purple" />
          <node name="Sign" width={130} height={130}>
            <Sprite frame="lobby/megaphone" />
          </node>
          <node name="_Picture" width={INSIDE} height={220}>
            <Sprite />
          </node>
        </node>
        <Text />
        <node name="_Prizes" width={INSIDE} height={130}>
          <Row name="_PrizeRow" height={130} />
        </node>
        <TextButton name="_Confirm" colour="green" width={320} label="_ConfirmText" text="" />
      </FittingPanel>
    </Popping>
  </node>
);
