import { Button, Layout, link, type Prefab, Sprite } from '@/engine';
import { InviteTeamUpPanel } from '@/match/rooms/InviteTeamUpPanel';
import { Seat, WaitingFrame } from '@/match/rooms/WaitingFrame';
import { WaitingSeat } from '@/match/rooms/WaitingSeat';
import { Caption, Card, TextButton } from '@/ui';
import CoinsInfo from './CoinsInfo';

const WIDTH = 604;

/** What can be won, or what it costs. */
function Coins({ x, name, dataID }: { x: number; name: string; dataID: string }): Prefab {
  return (
    <node x={x}>
      <Caption name="Caption" y={26} width={250} height={36} size={26} dataID={dataID} />
      <node name="Coin" x={-76} y={-18} width={52} height={52}>
        <Sprite frame="lobby/coin" />
      </node>
      <Caption name={name} x={26} y={-18} width={150} height={52} look="head" size={42} />
    </node>
  );
}

export default (
  <node name="InviteTeamUpPanel" zIndex={1}>
    <InviteTeamUpPanel
      MySelfItem={link('Self', WaitingSeat)}
      TeamItem={link('Partner', WaitingSeat)}
      TipsCoinsPrefab={CoinsInfo}
    />
    <WaitingFrame>
      <Card name="Stake" y={146} width={WIDTH} height={120}>
        <Coins x={-150} name="_WinCoinsNum" dataID="label_text.Common_Choose_Win" />
        <Coins x={150} name="_EntryCoinsNum" dataID="label_text.Common_Choose_Entry" />
      </Card>
      <Card name="Team" y={-28} width={WIDTH} height={204}>
        <node name="_SelfInfoNode" x={-130} width={150} height={190}>
          <Button />
          <Seat name="Self" seat={0} size={136} nameWidth={240} y={16} />
        </node>
        <node name="_FriendInfoNode" x={130} width={150} height={190}>
          <Button />
          <Seat name="Partner" seat={2} size={136} nameWidth={240} y={16} />
        </node>
      </Card>
      <node name="Below" y={-214} height={176}>
        <Layout gap={22} fits={false} />
        <Caption name="_Tips" width={WIDTH} height={44} size={30} />
        <node name="_StartNode" height={96}>
          <TextButton name="_BtnStart" width={360} colour="green" dataID="label_text.Button_Common_Start" />
        </node>
      </node>
    </WaitingFrame>
  </node>
);
