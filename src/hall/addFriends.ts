/*
 * Builds requests that each carry the player's identity in their own `UserInfo`, which `introduce`
 * fills in place before sending. Queries go out through `ask`, the reward through `claim`, and
 * `done` may be left out.
 */
import {
  FetchInviteMissionRequest,
  GetInviteRewardRequest,
  RefreshFetchOnlineListRequest,
  type TUserInfo,
} from '@/protocol/lobby/addFriends';
import { claim } from './claims';
import { ask, type DoneOf } from './send';
import { getPlayerInfo } from './signed';

const nothing = () => {};

/** Missions that are done by adding friends. */
export const addFriends = {
  reqAddFriendsActivityData(done: DoneOf<typeof FetchInviteMissionRequest> = nothing) {
    const request = new FetchInviteMissionRequest();
    introduce(request.UserInfo);
    ask(request, done);
  },

  /** Takes a mission's reward. */
  reqAddFriendsActivityAward(InviteMissionID: number, done: DoneOf<typeof GetInviteRewardRequest> = nothing) {
    const request = new GetInviteRewardRequest().fill({ InviteMissionID });
    introduce(request.UserInfo);
    // When the request was sent but its answer is lost, `claim` announces that to all before
    // `done` runs; `ask` alone would not.
    claim(request, done);
  },

  /** Asks for other players who could be added. */
  reqAddFriendsActivityRefresh(done: DoneOf<typeof RefreshFetchOnlineListRequest> = nothing) {
    const request = new RefreshFetchOnlineListRequest();
    introduce(request.UserInfo);
    ask(request, done);
  },
};

/** This service takes the open id as bytes. */
function introduce(info: InstanceType<typeof TUserInfo>): void {
  const { uin, openid, accounttype, clienttype, gameid } = getPlayerInfo();
  // One number per character: "A1" becomes [65, 49]. Each fits a byte only for character codes up
  // to 255.
  const OpenID = Array.from(openid, (letter) => letter.charCodeAt(0));
  info.fill({ Uin: uin, OpenID, AccountType: accounttype, ClientType: clienttype, GameID: gameid });
}
