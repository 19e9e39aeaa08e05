import { Layout, link, Mask, type Prefab, Sprite } from '@/engine';
import { EliminatActivityRulePanel } from '@/lobby/activities/fish/EliminatActivityRulePanel';
import { Pages } from '@/lobby/activities/fish/Pages';
import { Caption, RoundButton, TextButton, WindowFrame } from '@/ui';

const PAGE = { width: 576, height: 760 };
const TEXT = PAGE.width - 24;
const ROW = 96;

/** What a player does, and what that looks like. */
const steps = [
  { dataID: 'EliminatGame.Select_Fish', pictures: [{ frame: 'fish/green', size: 68 }] },
  {
    dataID: 'EliminatGame.Start',
    pictures: [
      { frame: 'common/round_green', size: 66 },
      { frame: 'common/sign_play', size: 38, x: 3 },
    ],
  },
  {
    dataID: 'EliminatGame.Eliminate_Award',
    pictures: [-1, 0, 1].map((place) => ({ frame: 'fish/puffer', size: 48, x: place * 42 })),
  },
  { dataID: 'EliminatGame.Records', pictures: [{ frame: 'lobby/coins', size: 68 }] },
];

/** How many times the coins on a fish a line of it pays, by its length. */
const rates = [
  { length: 3, rate: '0.5X' },
  { length: 4, rate: '2.2X' },
  { length: 5, rate: '12X' },
];

function Heading({ dataID }: { dataID: string }): Prefab {
  return <Caption name="Heading" width={TEXT} height={48} look="head" size={36} dataID={dataID} />;
}

function Sentences({ dataID }: { dataID: string }): Prefab {
  return <Caption name="Text" width={TEXT} align="left" overflow="wrap" dataID={dataID} />;
}

function Page({ x, children }: { x: number; children: unknown }): Prefab {
  return (
    <node name="Page" x={x} {...PAGE}>
      <Layout gap={14} fits={false} />
      {children as Prefab}
    </node>
  );
}

function Step({ place, dataID, pictures }: { place: number } & (typeof steps)[number]): Prefab {
  return (
    <node name="Step" width={TEXT} height={ROW}>
      <Sprite frame="common/card" />
      <node name="Number" x={46 - TEXT / 2} width={56} height={56}>
        <Sprite frame="common/round_yellow" />
        <Caption name="Label" y={3} width={40} height={40} look="head" size={30} text={String(place)} />
      </node>
      <Caption
        name="Text"
        x={-36}
        width={304}
        height={76}
        look="head"
        size={27}
        align="left"
        overflow="wrap"
        dataID={dataID}
      />
      {pictures.map(({ frame, size, x = 0 }) => (
        <node name="Picture" x={TEXT / 2 - 78 + x} y={2} width={size} height={size}>
          <Sprite frame={frame} />
        </node>
      ))}
    </node>
  );
}

function Rate({ length, rate }: { length: number; rate: string }): Prefab {
  return (
    <node name="Rate" width={TEXT} height={ROW}>
      <Sprite frame="common/card" />
      {Array.from({ length }, (_, index) => (
        <node name="Fish" x={52 - TEXT / 2 + index * 64} width={62} height={62}>
          <Sprite frame="fish/octopus" />
        </node>
      ))}
      <node name="Paid" x={TEXT / 2 - 82} width={132} height={56}>
        <Sprite frame="common/toast" />
        <Caption name="Label" y={2} width={110} height={44} look="number" size={34} text={rate} />
      </node>
    </node>
  );
}

export default (
  <node name="EliminatActivityRulePanel" zIndex={2}>
    <EliminatActivityRulePanel />
    <WindowFrame width={680} height={1060} title="EliminatGame.EliminatGameTitle" close={false}>
      <node name="_ScrollView" y={52} {...PAGE}>
        <Mask />
        <Pages content={link('Content')} />
        <node name="Content" width={2 * PAGE.width} height={PAGE.height}>
          <Page x={-PAGE.width / 2}>
            <Heading dataID="EliminatGame.Game_Rules" />
            <Sentences dataID="EliminatGame.Party_Text" />
            {steps.map((step, index) => (
              <Step place={index + 1} {...step} />
            ))}
          </Page>
          <Page x={PAGE.width / 2}>
            <Heading dataID="EliminatGame.Settlement_Rules" />
            <Sentences dataID="EliminatGame.Settlement_Rules_Text" />
            {rates.map((rate) => (
              <Rate {...rate} />
            ))}
          </Page>
        </node>
      </node>
      <RoundButton name="_BtnUp" x={-252} y={-416} colour="blue" sign="left" />
      <TextButton name="_BtnClose" y={-416} width={380} colour="green" dataID="EliminatGame.Back_Game" />
      <RoundButton name="_BtnDown" x={252} y={-416} colour="blue" sign="right" />
    </WindowFrame>
  </node>
);
