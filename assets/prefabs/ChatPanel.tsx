import { EmojiPicker } from '@/chat/emoji/EmojiPicker';
import {
  Animation,
  Button,
  type Clip,
  EdgeAlign,
  EditBox,
  easeOut,
  type Prefab,
  Sprite,
  TouchBlocker,
} from '@/engine';
import { ChatPanel } from '@/match/social/ChatPanel';
import { Caption, TextButton } from '@/ui';

const WIDTH = 620;
const PHRASES = [0, 1, 2, 3, 4, 5];
/** Above the buttons that open it, which can be touched all the time. */
const BOTTOM = 108;

const clip: Clip = {
  seconds: 0.2,
  tracks: {
    Frame: {
      scale: [
        [0, 0.85],
        [0.2, 1, easeOut],
      ],
      opacity: [
        [0, 0],
        [0.1, 255],
      ],
    },
  },
};

/** What is said most often, and a field for everything else. */
function Words(): Prefab {
  return (
    <node name="_WordChat" width={WIDTH} height={430}>
      <Sprite frame="common/card" />
      <TouchBlocker />
      <node name="_Phrases" y={46}>
        {PHRASES.map((index) => (
          <node
            name={`chat${index}`}
            x={(index % 2 ? 1 : -1) * 147}
            y={96 - 96 * Math.floor(index / 2)}
            width={282}
            height={84}
            touchMargin={5}
          >
            <Button />
            <Sprite frame="common/input" />
            <Caption name="Label" width={246} height={64} overflow="shrink" />
          </node>
        ))}
      </node>
      <node name="InputBox" y={-154}>
        <node name="_EditBox" x={-72} width={432} height={80}>
          <Sprite frame="common/input_on" />
          <EditBox maxLength={60} />
        </node>
        <TextButton
          name="_SendBtn"
          x={222}
          colour="green"
          width={138}
          height={80}
          textSize={32}
          dataID="Chat.Game_chat_send"
        />
      </node>
    </node>
  );
}

export default (
  <node name="ChatPanel" zIndex={2 /* over the board, below questions */}>
    <ChatPanel />
    <node name="ShowAnimation">
      <EdgeAlign left={0} right={0} top={0} bottom={0} />
      <Animation clips={{ open: clip }} defaultClip="open" />
      <node name="Cover">
        <EdgeAlign left={0} right={0} top={0} bottom={BOTTOM} />
      </node>
      <node name="Frame" height={430} fadesWhole>
        <EdgeAlign bottom={BOTTOM} />
        <Words />
        <EmojiPicker name="_ChatEmojiPanel" faces={8} perLine={4} />
      </node>
    </node>
  </node>
);
