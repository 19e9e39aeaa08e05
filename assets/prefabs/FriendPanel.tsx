import { Button, type Prefab, Sprite } from '@/engine';
import { FriendPanel } from '@/lobby/friendsRoom/FriendPanel';
import { Heading, Modes, SetupFrame } from '@/lobby/setup/SetupFrame';
import { SpreadInTall } from '@/lobby/setup/SpreadInTall';
import { Tokens } from '@/lobby/stakes/PlayersChoice';
import { CoinRow } from '@/lobby/stakes/StakeCard';
import { StartButton } from '@/lobby/stakes/StartButton';
import { Caption, Card, OptionTile, Tab, TabBar, TextButton } from '@/ui';

const WIDTH = 592;

/** What a room is for. */
function CreateTip(): Prefab {
  return (
    <Card name="CreateTip" y={-184} width={WIDTH} height={196}>
      <node name="Picture" x={-190} width={160} height={160}>
        <Sprite frame="lobby/friends" />
      </node>
      <Caption
        name="Text"
        x={88}
        width={360}
        height={110}
        size={30}
        overflow="wrap"
        dataID="label_text.introduce_friendModel"
      />
    </Card>
  );
}

function Players(): Prefab {
  const tile = { width: 288, height: 152, group: 'players' };
  return (
    <node name="Players" y={20}>
      <OptionTile name="_BtnMultiPlayers" {...tile} x={-152} dataID="label_text.Common_Choose_Number_multi">
        <Tokens
          places={[
            ['blue', -63],
            ['red', -21],
            ['green', 21],
            ['yellow', 63],
          ]}
        />
      </OptionTile>
      <OptionTile name="_Btn2v2" {...tile} x={152} dataID="label_text.Common_Choose_Number_2v2">
        <Tokens
          places={[
            ['blue', -76],
            ['green', -34],
            ['red', 34],
            ['yellow', 76],
          ]}
        />
      </OptionTile>
    </node>
  );
}

const KEY = { width: 186, height: 114 };
const PITCH = { x: 203, y: 130 };

/** The keys of a telephone; below them, "clear", zero and "delete". */
function Keypad(): Prefab {
  return (
    <node name="Keypad" y={176}>
      {Array.from({ length: 12 }, (_, index) => {
        const number = index + 1;
        const place = { x: ((index % 3) - 1) * PITCH.x, y: -Math.floor(index / 3) * PITCH.y };
        return (
          <node name={`key${number}`} {...place} {...KEY}>
            <Sprite frame="common/option" />
            <Button />
            <KeyFace number={number} />
          </node>
        );
      })}
    </node>
  );
}

function KeyFace({ number }: { number: number }): Prefab {
  if (number === 12) {
    return (
      <node name="Delete" width={72} height={72}>
        <Sprite frame="common/round_purple" />
        <node name="Sign" y={3} width={42} height={42}>
          <Sprite frame="common/sign_left" />
        </node>
      </node>
    );
  }
  if (number === 10) {
    return (
      <Caption
        name="Clear"
        y={3}
        width={150}
        height={50}
        look="head"
        dataID="label_text.Game_Friend_Join_Clear"
      />
    );
  }
  return <Caption name="Digit" y={3} look="head" size={52} text={String(number % 11)} />;
}

export default (
  <node name="FriendPanel" zIndex={1}>
    <FriendPanel />
    <SetupFrame title="label_text.Scene_Friend_Title">
      <TabBar name="Tabs" y={402} width={WIDTH}>
        <Tab
          name="_Creat"
          x={-147}
          width={290}
          group="tab"
          isChecked
          dataID="label_text.Game_Friend_Create"
        />
        <Tab name="_Join" x={147} width={290} group="tab" dataID="label_text.Game_Friend_Join" />
      </TabBar>
      <node name="_CreateRoom">
        <SpreadInTall />
        <Heading y={324} dataID="label_text.Common_Choose_Mode" />
        <Modes y={234} />
        <Heading y={134} dataID="label_text.Common_Choose_Number" />
        <Players />
        <CreateTip />
        <StartButton />
      </node>
      <node name="_JoinRoom" active={false}>
        <SpreadInTall />
        <node name="Field" y={300} width={WIDTH} height={100}>
          <Sprite frame="common/input" />
          <Caption name="_RoomCode" y={3} width={WIDTH - 60} height={76} look="head" />
        </node>
        <Keypad />
        <TextButton
          name="_BtnJoin"
          y={-480}
          width={400}
          textSize={42}
          colour="green"
          dataID="label_text.Game_Friend_Join"
        />
      </node>
      <CoinRow y={-348} />
    </SetupFrame>
  </node>
);
