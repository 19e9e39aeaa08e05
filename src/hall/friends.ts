import { DataModelManager } from '@/core/model/DataModelManager';
import { stringToByte } from '@/core/util/bytes';
import {
  CNotifyUpdatePlatFriendListMsgPara,
  CReqFetchAddListMsgPara,
  CReqFetchFriendListMsgPara,
  CReqFetchRequestListMsgPara,
  CReqInviteFriendMsgPara,
  CReqOpFriendMsgPara,
  CReqSetRejectFriendFlagMsgPara,
  MAX_PLAT_FRIEND_NUM,
  SVRID_TARVO_FRIEND,
} from '@/protocol/lobby/friends';
import { ask, type DoneOf, tell } from './send';
import { getPlayerInfo, signed } from './signed';

const nothing = () => {};

/** Friends, and who may become one. Lists come in pages, whose places count from 0. */
export const friends = {
  /** `type` is a value of `FRIEND_TYPE`, `flags` adds up values of `BIT_FLAG`. */
  GetFriendList(
    FriendType: number,
    StartIndex: number,
    FetchNum: number,
    BitFlag: number,
    done: DoneOf<typeof CReqFetchFriendListMsgPara> = nothing,
  ) {
    const request = signed(new CReqFetchFriendListMsgPara());
    ask(request.fill({ FriendType, StartIndex, FetchNum, BitFlag }), done);
  },

  /** Players who may be added; `type` is a value of `ADD_LIST_TYPE`. */
  GetFriendAddList(
    ListType: number,
    StartIndex: number,
    FetchNum: number,
    done: DoneOf<typeof CReqFetchAddListMsgPara> = nothing,
  ) {
    ask(signed(new CReqFetchAddListMsgPara()).fill({ ListType, StartIndex, FetchNum }), done);
  },

  /** Players who ask to be friends. */
  GetFriendApplyList(
    StartIndex: number,
    FetchNum: number,
    done: DoneOf<typeof CReqFetchRequestListMsgPara> = nothing,
  ) {
    ask(signed(new CReqFetchRequestListMsgPara()).fill({ StartIndex, FetchNum }), done);
  },

  /** `source` is a value of `SOURCE_TYPE`, `operation` one of `OP_TYPE`. */
  ReqOPFriendMsgPara(
    Source: number,
    OpType: number,
    DstUin: number,
    done: DoneOf<typeof CReqOpFriendMsgPara> = nothing,
  ) {
    const { NickName: Nick, Profile, Score } = DataModelManager.getModel('PersonalInfoModel');
    const request = signed(new CReqOpFriendMsgPara());
    ask(request.fill({ Source, OpType, DstUin, Nick, Profile, Score }), done);
  },

  /** Invites a player into a room, which the text describes. */
  ReqInviteFriendMsgPara(
    [DstUin, text]: readonly [uin: number, text: string] = [0, ''],
    done: DoneOf<typeof CReqInviteFriendMsgPara> = nothing,
  ) {
    const { nickname: Nick, imageURL_40: Profile } = getPlayerInfo();
    const request = signed(new CReqInviteFriendMsgPara());
    ask(request.fill({ DstUin, Nick, Profile, Content: stringToByte(text) }), done);
  },

  /** Tells which of the login platform's players are friends; `channel` is a value of `OvraLoginType`. */
  notifyUpdatePlatFriend(Channel: number, count = 0, ids: readonly string[] = []) {
    const PlatOpenID = ids.slice(0, Math.min(count, MAX_PLAT_FRIEND_NUM));
    const notice = signed(new CNotifyUpdatePlatFriendListMsgPara());
    tell(notice.fill({ Channel, PlatOpenID }), SVRID_TARVO_FRIEND);
  },

  /** Refuses friend requests (`FRIEND_MASK_FLAG`), or takes them again (0). */
  setRejectFriendFlag(Flag: number, done: DoneOf<typeof CReqSetRejectFriendFlagMsgPara> = nothing) {
    ask(signed(new CReqSetRejectFriendFlagMsgPara()).fill({ Flag }), done);
  },
};
