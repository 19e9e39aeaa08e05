import {
  Animation,
  Button,
  Label,
  link,
  type NodeSettings,
  type Prefab,
  Sprite,
  TouchBlocker,
} from '@/engine';
import { Caption, opening, Ribbon } from '@/ui';
import { WithBoard } from '../scene/WithBoard';
import { WaitingSeat } from './WaitingSeat';

/** Between the names of the players below and above the board. */
const PANEL = { y: -32, width: 692, height: 696 };

/**
 * The inside of a window in which players wait for others. It lies on the board and leaves the seats around it free,
 * and the bars with the way out and the chat. Children may reach from 210 above its middle to 322 below it.
 */
export function WaitingFrame({ children }: { children?: unknown }): Prefab {
  return (
    <node name="OnBoard">
      <WithBoard />
      <node name="ShowAnimation">
        <Animation clips={{ open: opening('', 'Frame') }} defaultClip="open" />
        <node name="Frame" fadesWhole>
          <node name="Panel" {...PANEL}>
            <Sprite frame="common/panel" />
            <TouchBlocker />
          </node>
          <Ribbon y={PANEL.y + PANEL.height / 2 - 20} width={480} titleName="_Title" />
          {children as Prefab}
        </node>
      </node>
    </node>
  );
}

interface SeatSettings extends NodeSettings {
  seat: number;
  /** Width of a portrait with its frame. */
  size: number;
  /** Greatest width of a name. */
  nameWidth: number;
}

/** A place in a waiting room, 40 higher than its portrait; a touch on a free one is one on `_BtnInvite`. */
export function Seat({ seat, size, nameWidth, ...node }: SeatSettings): Prefab {
  const round = size * 0.86;
  const caption = { y: -size / 2 - 18, width: size + 12, height: 36, size: 25, look: 'head' } as const;
  return (
    <node {...node} width={size} height={size + 40}>
      <WaitingSeat
        seat={seat}
        taken={link('Taken')}
        free={link('_BtnInvite')}
        head={link('Head', Sprite)}
        frame={link('Frame', Sprite)}
        away={link('Away')}
        playerName={link('Name', Label)}
      />
      <node name="Taken" active={false}>
        <node name="Head" width={size * 0.78} height={size * 0.78}>
          <Sprite frame="match/img_avatar_guest" />
        </node>
        <node name="Frame" width={size} height={size}>
          <Sprite frame="common/frame_yellow" />
        </node>
        <node name="Away" width={size * 0.46} height={size * 0.46} active={false}>
          <Sprite frame="common/sign_clock" />
        </node>
        <Caption name="Name" {...caption} width={nameWidth} />
      </node>
      <node name="_BtnInvite" width={size} height={size + 40}>
        <Button />
        <node name="Picture" width={round} height={round}>
          <Sprite frame="common/round_blue" />
          <node name="Sign" y={4} width={round * 0.56} height={round * 0.56}>
            <Sprite frame="common/sign_user_plus" />
          </node>
        </node>
        <Caption name="Caption" {...caption} dataID="label_text.Lobby_invite_btn" />
      </node>
    </node>
  );
}
