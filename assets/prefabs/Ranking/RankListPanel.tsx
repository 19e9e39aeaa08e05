import { LoopScrow } from '@/core/widgets/LoopScrow';
import { Button, Layout, link, Mask, type Prefab, ScrollView, Sprite } from '@/engine';
import { RankItem } from '@/lobby/ranking/RankItem';
import { LIST, RankListPanel } from '@/lobby/ranking/RankListPanel';
import { SharePictures } from '@/social/invite/SharePictures';
import {
  Caption,
  Card,
  EmptyList,
  PRIZE,
  RoundButton,
  Spinner,
  Tab,
  TabBar,
  TextButton,
  WindowFrame,
} from '@/ui';

const HEIGHT = 1100;
const NOTE = 90 - HEIGHT / 2;
const ROW = { width: 572, height: 108 };
const tab = { width: 276, group: 'rankings' };

function Place({ medal, label }: { medal: string; label: string }): Prefab {
  return (
    <node name="Place" x={-236}>
      <node name={medal} width={62} height={70}>
        <Sprite frame="common/medal_1" />
      </node>
      <Caption name={label} width={96} height={60} overflow="wrap" look="head" size={32} text="" />
    </node>
  );
}

function Wins({ name, label }: { name: string; label: string }): Prefab {
  return (
    <node name={name} x={138} anchorX={0} height={48}>
      <Layout direction="horizontal" gap={8} />
      <node name="Cup" width={40} height={40}>
        <Sprite frame="lobby/trophy" />
      </node>
      <Caption name={label} look="number" size={32} color={PRIZE} text="" />
    </node>
  );
}

const row = (
  <node name="RankItem" {...ROW}>
    <RankItem />
    <node name="_Row" {...ROW}>
      <Button />
      <Card name="Ground" {...ROW} />
      <Card name="_Own" {...ROW} own />
    </node>
    <Place medal="_Medal" label="_Place" />
    <node name="_Head" x={-146} width={76} height={76}>
      <Sprite frame="match/img_avatar_guest" />
    </node>
    <Caption name="_Name" x={10} width={216} height={44} look="head" size={27} align="left" text="" />
    <Wins name="_Wins" label="_WinCount" />
    <node name="_Prize" x={-98} anchorX={0} height={48}>
      <Layout direction="horizontal" gap={6} />
      <node name="Coin" width={48} height={48}>
        <Sprite frame="lobby/coin" />
      </node>
      <Caption name="_PrizeCount" look="number" size={30} color={PRIZE} text="" />
    </node>
    <RoundButton name="_Challenge" x={222} width={76} colour="green" sign="play" />
    <TextButton
      name="_Invite"
      x={164}
      width={204}
      height={72}
      colour="green"
      textSize={26}
      dataID="label_text.MainScenes_Invite"
    />
  </node>
);

/** The player himself: his place, and what he has won. */
function Summary({ y }: { y: number }): Prefab {
  return (
    <node name="_Summary" y={y} {...ROW}>
      <Button />
      <Card name="Ground" {...ROW} own />
      <Place medal="_OwnMedal" label="_OwnPlace" />
      <node name="_OwnHead" x={-146} width={76} height={76}>
        <Sprite frame="match/img_avatar_guest" />
      </node>
      <Caption name="_OwnName" x={10} width={216} height={44} look="head" size={27} align="left" text="" />
      <Wins name="Wins" label="_OwnWins" />
    </node>
  );
}

export default (
  <node name="RankListPanel" zIndex={3}>
    <RankListPanel list={link('List', LoopScrow)} />
    <WindowFrame width={660} height={HEIGHT} title="label_text.Game_leaderboard_title" list="List">
      <TabBar y={HEIGHT / 2 - 144} width={564}>
        <Tab name="_Friends" x={-140} {...tab} isChecked dataID="MailPanel.Mail_firend" />
        <Tab name="_Global" x={140} {...tab} dataID="label_text.Game_leaderboard_global" />
      </TabBar>
      <node name="List" y={LIST.top} anchorY={1} width={592} height={LIST.top - LIST.end}>
        <Mask />
        <ScrollView content={link('Content')} />
        <LoopScrow origiItem={row} cellHeight={118} />
        <node name="Content" width={592} />
      </node>
      <Spinner name="_Loading" y={LIST.top - 40} width={64} height={64} active={false} />
      <EmptyList name="_Failed" y={20} active={false} picture="large/trophy" width={500} label="_Reason" />
      <Summary y={LIST.end - 60} />
      <RoundButton name="_BtnShare" x={236} y={NOTE} width={64} colour="purple" sign="share" />
      <Caption
        name="Note"
        x={-36}
        y={NOTE}
        width={440}
        height={36}
        look="body"
        size={22}
        dataID="label_text.Game_leaderboard_tipsoneline"
      />
      <SharePictures />
    </WindowFrame>
  </node>
);
