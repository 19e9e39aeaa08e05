import { Layout, link, Mask, ScrollView, Sprite } from '@/engine';
import { MailInfo } from '@/lobby/mail/MailInfo';
import { Caption, Card, PRIZE, TextButton, WindowFrame } from '@/ui';

const cell = (
  <node name="Gift" width={120} height={140}>
    <node name="Icon" y={16} width={92} height={92}>
      <Sprite />
    </node>
    <Caption name="Count" y={-48} width={120} height={36} look="number" size={26} color={PRIZE} text="" />
  </node>
);

export default (
  <node name="MailInfo" zIndex={3}>
    <MailInfo cell={cell} />
    <WindowFrame width={660} height={880} title="MailPanel.MailInfo_Title">
      <Caption name="_Title" y={288} width={560} height={64} overflow="wrap" look="head" size={32} text="" />
      <Card name="Ground" y={-10} width={572} height={500} />
      <node name="View" y={230} anchorY={1} width={540} height={480}>
        <Mask />
        <ScrollView content={link('_Text')} />
        <Caption
          name="_Text"
          anchorY={1}
          width={520}
          look="body"
          size={27}
          align="left"
          overflow="wrap"
          text=""
        />
      </node>
      <node name="_Prizes" y={-186} height={140}>
        <Layout direction="horizontal" gap={10} />
      </node>
      <TextButton name="_Button" y={-324} width={300} colour="green" label="_ButtonText" text="" />
    </WindowFrame>
  </node>
);
