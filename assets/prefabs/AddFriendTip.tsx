import { Animation, type Clip, EdgeAlign, easeOut, TouchBlocker } from '@/engine';
import { AddFriendTip } from '@/social/friends/AddFriendTip';
import { Actions, Line, NamedButton, PersonRow, ROW } from '@/social/friends/rows';

const HEIGHT = 160;

/** It slides in from above. */
const arrive: Clip = {
  seconds: 0.3,
  tracks: {
    Slide: {
      y: [
        [0, HEIGHT + 120],
        [0.3, 0, easeOut],
      ],
    },
  },
};

export default (
  <node name="AddFriendTip" zIndex={10}>
    <AddFriendTip />
    <node name="_Edge" width={ROW.width} height={HEIGHT}>
      <EdgeAlign top={16} />
      <node name="ShowAnimation">
        <Animation clips={{ arrive }} defaultClip="arrive" />
        <node name="Slide" fadesWhole>
          <PersonRow room={214} height={HEIGHT}>
            <TouchBlocker />
            <Line name="_Lab_level" y={18} width={214} />
            <Line
              name="Text"
              y={-32}
              width={214}
              height={66}
              overflow="wrap"
              dataID="Tips.Tips_Game_addFriendReq"
            />
            <Actions>
              <NamedButton
                name="_IgnoreBtn"
                colour="red"
                sign="close"
                dataID="Tips.Tips_Game_addFriendReq_ignore"
              />
              <NamedButton
                name="_AcceptBtn"
                colour="green"
                sign="check"
                dataID="Tips.Tips_Game_addFriendReq_accept"
              />
            </Actions>
          </PersonRow>
        </node>
      </node>
    </node>
  </node>
);
