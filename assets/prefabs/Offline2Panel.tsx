import { Layout, type Prefab } from '@/engine';
import { Offline2Panel } from '@/lobby/setup/Offline2Panel';
import { Seats } from '@/lobby/setup/Seats';
import { Heading, Modes, SetupFrame } from '@/lobby/setup/SetupFrame';
import { Chip, Dot, TextButton } from '@/ui';

const COUNTS = ['2', '3', '4', '5', '6'];

function Players(): Prefab {
  const pitch = 99;
  const chip = { width: 92, group: 'players' };
  return (
    <node name="Players" y={246}>
      {COUNTS.map((count, index) => (
        <Chip name={`_P${count}`} x={(index - 2.5) * pitch} {...chip} text={count} />
      ))}
      <Chip
        name="_2v2"
        x={2.5 * pitch}
        {...chip}
        dataID="label_text.Common_Choose_Number_2v2"
        caption={{ width: 80, size: 26 }}
      />
    </node>
  );
}

export default (
  <node name="Offline2Panel" zIndex={1}>
    <Offline2Panel />
    <SetupFrame title="label_text.Scene_local_Title">
      <Modes />
      <Heading y={304} dataID="label_text.Common_Choose_Number" />
      <Players />
      <Seats y={-106} />
      <node name="Buttons" y={-480} width={592} height={96}>
        <Layout direction="horizontal" gap={20} fits={false} />
        <TextButton
          name="_LoadGameBtn"
          colour="blue"
          width={250}
          dataID="label_text.Title_Load_Game"
          textSize={30}
        >
          <Dot name="_LoadRedDot" x={110} y={34} />
        </TextButton>
        <TextButton name="_EnterGame" colour="green" width={322} dataID="label_text.Button_Common_Start" />
      </node>
    </SetupFrame>
  </node>
);
