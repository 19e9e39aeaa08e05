import type { Prefab } from '@/engine';
import { Line, PersonRow, PlayState, ROW } from '@/social/friends/rows';
import { Caption, TextButton } from '@/ui';
import { InvitationItem } from './InvitationItem';

const BUTTON = { x: ROW.width / 2 - 104, width: 172 } as const;

/** A friend in the list of those who can be invited. */
export const invitationRow: Prefab = (
  <PersonRow room={240}>
    <InvitationItem />
    <Line name="_Lab_level" line={1} width={240} />
    <PlayState />
    <TextButton
      name="_BtnInvite"
      {...BUTTON}
      colour="green"
      height={80}
      textSize={30}
      dataID="label_text.Lobby_invite_btn"
    />
    <Caption
      name="_InGame"
      {...BUTTON}
      height={40}
      look="small"
      dataID="FriendSystem.Friend_invite_bottoningame"
    />
  </PersonRow>
);
