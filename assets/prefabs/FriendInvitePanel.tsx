import { Layout, type Prefab, Sprite } from '@/engine';
import { FriendInvitePanel } from '@/match/rooms/FriendInvitePanel';
import { Seat, WaitingFrame } from '@/match/rooms/WaitingFrame';
import { Caption, Card, TextButton } from '@/ui';

const WIDTH = 604;
const SEATS_Y = -28;
const SEATS_HEIGHT = 204;

/** From left to right, in the order in which friends are seated; the two of a team stand side by side. */
const ORDER = [0, 2, 1, 3];

/** The number that friends type in, and how long it is good for. */
function RoomNumber(): Prefab {
  return (
    <Card name="Number" y={146} width={WIDTH} height={120}>
      <Caption
        name="Caption"
        x={-60}
        y={34}
        width={400}
        height={34}
        size={26}
        dataID="label_text.Game_friends_invite_code"
      />
      <Caption name="_RoomCode" x={-60} y={-12} width={420} height={66} look="head" size={58} />
      <node name="Clock" x={218} y={20} width={48} height={48}>
        <Sprite frame="lobby/hourglass" />
      </node>
      <Caption name="_CountDown" x={218} y={-26} width={100} height={38} look="head" size={30} />
    </Card>
  );
}

/** What the match costs each player. Rooms that are opened here cost nothing. */
function Stake(): Prefab {
  return (
    <Card own name="_Stake" y={SEATS_Y + SEATS_HEIGHT / 2 + 6} width={168} height={52} active={false}>
      <node name="Coin" x={-50} width={40} height={40}>
        <Sprite frame="lobby/coin" />
      </node>
      <Caption name="_StakeNum" x={20} width={100} height={40} look="head" size={30} />
    </Card>
  );
}

/** The places of one team, with its letter on the upper edge. */
function Team({ x, letter }: { x: number; letter: 'a' | 'b' }): Prefab {
  return (
    <Card name={`Team_${letter}`} x={x} width={WIDTH / 2 - 6} height={SEATS_HEIGHT}>
      <node name="Pennant" x={0} y={SEATS_HEIGHT / 2 - 20} width={44} height={56}>
        <Sprite frame={`match/img_team_bg${letter === 'a' ? 1 : 2}_playing`} />
        <node name="Letter" y={4} width={32} height={32}>
          <Sprite frame={`match/img_team_${letter}_playing`} />
        </node>
      </node>
    </Card>
  );
}

export default (
  <node name="FriendInvitePanel" zIndex={1}>
    <FriendInvitePanel />
    <WaitingFrame>
      <RoomNumber />
      <node name="Seats" y={SEATS_Y}>
        <Card name="Friends" width={WIDTH} height={SEATS_HEIGHT} />
        <node name="_teamupBg" active={false}>
          <Team x={-WIDTH / 4 - 3} letter="a" />
          <Team x={WIDTH / 4 + 3} letter="b" />
        </node>
        {ORDER.map((seat, place) => (
          <Seat name={`Seat${seat}`} seat={seat} size={124} nameWidth={134} x={(place - 1.5) * 146} y={14} />
        ))}
      </node>
      <Stake />
      <Caption name="_Hint" y={-164} width={WIDTH} height={44} size={28} />
      <node name="Buttons" y={-246} height={96}>
        <Layout direction="horizontal" gap={18} />
        <TextButton name="_BtnInvite" width={290} colour="blue" dataID="label_text.MainScenes_Invite" />
        <TextButton name="_FbStartBtn" width={290} colour="green" dataID="label_text.Button_Common_Start" />
      </node>
    </WaitingFrame>
  </node>
);
