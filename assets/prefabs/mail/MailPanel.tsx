import { LoopScrow } from '@/core/widgets/LoopScrow';
import { Button, Layout, link, Mask, type Prefab, ScrollView, Sprite } from '@/engine';
import { MailItem } from '@/lobby/mail/MailItem';
import { MailPanel } from '@/lobby/mail/MailPanel';
import { Caption, Card, Dot, EmptyList, PRIZE, Tab, TabBar, TextButton, WindowFrame } from '@/ui';

const ROW = { width: 572, height: 140 };
const tab = { width: 276, group: 'mails' };

function Icon({ name, frame }: { name: string; frame: string }): Prefab {
  return (
    <node name={name} x={-226} width={92} height={92}>
      <Sprite frame={frame} />
    </node>
  );
}

/** One of up to three things in a mail. */
const prize = (
  <node name="Prize" height={44}>
    <Layout direction="horizontal" gap={3} />
    <node name="Icon" width={34} height={34}>
      <Sprite />
    </node>
    <Caption name="Count" look="number" size={22} color={PRIZE} text="" />
  </node>
);

const row = (
  <node name="MailItem" {...ROW}>
    <MailItem />
    <node name="_Row" {...ROW}>
      <Button />
      <Card name="Ground" {...ROW} />
    </node>
    <Icon name="_Head" frame="match/img_avatar_guest" />
    <Icon name="_Award" frame="lobby/gift" />
    <Icon name="_Notice" frame="lobby/scroll" />
    <Dot name="_Unread" x={-186} y={44} />
    <Caption
      name="_Title"
      x={-36}
      y={28}
      width={270}
      height={64}
      overflow="wrap"
      look="head"
      size={25}
      align="left"
      text=""
    />
    <node name="_Prizes" x={-171} y={-38} anchorX={0} height={44}>
      <Layout direction="horizontal" gap={8} />
      {prize}
      {prize}
      {prize}
    </node>
    <Caption name="_Time" x={210} y={48} width={110} height={32} look="body" size={22} text="" />
    <TextButton
      name="_Button"
      x={204}
      y={-16}
      width={148}
      height={76}
      colour="green"
      label="_ButtonText"
      textSize={26}
      text=""
    />
  </node>
);

export default (
  <node name="MailPanel" zIndex={3}>
    <MailPanel list={link('List', LoopScrow)} />
    <WindowFrame width={660} height={1050} title="MailPanel.Mail_Title">
      <TabBar y={375} width={564}>
        <Tab name="_Friends" x={-140} {...tab} isChecked dataID="MailPanel.Mail_firend">
          <Dot name="_FriendsDot" label="_FriendsCount" x={126} y={28} />
        </Tab>
        <Tab name="_System" x={140} {...tab} dataID="MailPanel.Mail_system">
          <Dot name="_SystemDot" label="_SystemCount" x={126} y={28} />
        </Tab>
      </TabBar>
      <node name="List" y={-4} width={592} height={666}>
        <Mask />
        <ScrollView content={link('Content')} />
        <LoopScrow origiItem={row} cellHeight={152} />
        <node name="Content" width={592} />
      </node>
      <EmptyList name="_NoMail" picture="large/mail" width={480} dataID="MailPanel.Mail_NoMail_tips" />
      <TextButton
        name="_BtnAll"
        y={-393}
        width={320}
        height={84}
        colour="green"
        dataID="MailPanel.Mail_collectAll"
      />
      <Caption name="_Note" y={-455} width={560} height={32} look="body" size={22} text="" />
    </WindowFrame>
  </node>
);
