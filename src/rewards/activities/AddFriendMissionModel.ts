import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { toast } from '@/core/ui/toast';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import {
  TARVO_MISSION_STATUS,
  type TInviteFBFriendsMissionInfo,
  type TInvitePlayerInfo,
} from '@/protocol/lobby/addFriends';
import { ADD_LIST_TYPE, BIT_FLAG, FRIEND_TYPE, SOURCE_TYPE } from '@/protocol/lobby/friends';
import { showInTurn, type Won } from '@/shop/winnings';
import { type Person, personOf, withPage } from '@/social/FriendsInfoModel';
import { textOf } from '@/text';

/** How far a mission is. */
export const Mission_State = {
  Not_Finish: TARVO_MISSION_STATUS.TARVO_MISSION_NOT_FINISHED,
  Not_Award: TARVO_MISSION_STATUS.TARVO_MISSION_NOT_AWARD,
  Award: TARVO_MISSION_STATUS.TARVO_MISSION_AWARD,
} as const;

/** Who the other players are that can be asked: met in matches, or recommended. */
export const Other_Type = { recent: 0, recommend: 1 } as const;

export interface AddFriendMission {
  id: number;
  /** A value of `Mission_State`. */
  state: number;
  /** Friends that it needs, and those that count so far. */
  needed: number;
  counted: number;
  friends: Person[];
  rewards: Won[];
}

/** Somebody who can be asked to be a friend. */
export interface Candidate extends Person {
  /** A value of `SOURCE_TYPE`. */
  source: number;
  /** A value of `PLAYER_STATUS`; not known of players met in matches. */
  playState?: number;
  /** The last match together: a value of `PLAY_MODE`, and when, in seconds since 1970. */
  lastGameType?: number;
  lastGameTime?: number;
  /** He was asked. */
  isReqAdd?: boolean;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The missions have been asked for. */
    MsgID_UpdateAddFriendsRedDot: undefined;
    /** A reward may have been taken. */
    MsgID_UpdateAddFriendsUI: undefined;
    /** The time left, as a text and in ms. */
    MsgID_UpdateAddFriendsTime: [text: string, ms: number];
  }
}

const PAGE = 30;
const hall = () => MirvoFacade.getHallManager();

/** Missions that are done by making friends, and who could become one. */
export class AddFriendMissionModel extends DataModelBase {
  missionList: AddFriendMission[] = [];
  /** Friends on the player's login platform who are none here. */
  fbFriend: Candidate[] = [];
  othersFriend: Candidate[] = [];
  /** Who the others are, a value of `Other_Type`. */
  curOtherType: number = Other_Type.recent;
  /** Further pages may hold more candidates. */
  hasMoreFriends = false;
  hasMoreOthers = false;
  /** Platform friends that were looked at. */
  private seenFriends = 0;

  constructor() {
    super();
    MessageCenter.addListen(this, this.refresh, MessageIDS.MsgID_AskAnew);
  }

  /** Asks how the missions stand, for who looks at them. */
  refresh(): void {
    this.reqAddFriendsActivityData(() => MessageCenter.sendMessage(MessageIDS.MsgID_UpdateAddFriendsUI));
  }

  /** Asks for the missions. Those known stay until then, or the icon would come back to who has done them all. */
  reqAddFriendsActivityData(done?: () => void): void {
    hall().reqAddFriendsActivityData((_result, answer) => {
      if (answer?.ResultID.tvalue === 0) {
        this.missionList = answer.InviteFBFriendsMission.tvalue.map(missionOf);
      }
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateAddFriendsRedDot);
      done?.();
    });
  }

  /** Takes a mission's reward, and shows it thing by thing. */
  reqAddFriendsActivityAward(mission: number): void {
    hall().reqAddFriendsActivityAward(mission, (_result, answer) => {
      if (answer?.ResultID.tvalue !== 0) return;
      const sums = new Map<number, number>();
      for (const { InviteRewardItemID, InviteRewardItemCount } of answer.InviteFBFriendsReward.tvalue) {
        const id = InviteRewardItemID.tvalue;
        sums.set(id, (sums.get(id) ?? 0) + InviteRewardItemCount.tvalue);
      }
      const rewards = Array.from(sums, ([id, count]) => ({ id, count }));
      const seen = () => {
        this.refresh();
        OnOnlyRefreshCoins();
      };
      SceneManager.whenInLobby(() => showInTurn(rewards, seen));
    });
  }

  /** Fills the others with recommended players who are online. */
  reqAddFriendsActivityRefresh(done: () => void): void {
    this.othersFriend = [];
    hall().reqAddFriendsActivityRefresh((_result, answer) => {
      this.curOtherType = Other_Type.recommend;
      this.hasMoreOthers = false;
      if (answer?.ResultID.tvalue === 0) {
        this.othersFriend = answer.GetOnlinePlayers.tvalue.map((player) => ({
          ...inviteeOf(player),
          playState: player.InvitePlayerStatus.tvalue,
          source: SOURCE_TYPE.SOURCE_TYPE_RECOMMEND,
        }));
        toast(textOf('AddGameFriends.refreshSuccess'));
      }
      done();
    });
  }

  /** Asks for a page of players whom the player has met. */
  getSuggestFriendsData(start: number, done: () => void): void {
    const { LIST_TYPE_RECENT } = ADD_LIST_TYPE;
    hall().GetFriendAddList(LIST_TYPE_RECENT, start, PAGE, (_result, answer) => {
      if (answer?.Result.tvalue === 0 && answer.ListType.tvalue === LIST_TYPE_RECENT) {
        const { StartIndex, Uin, Nick, Profile, Score, PlayMode, PlayTime } = answer;
        const page = Array.from(Uin.tvalue, (uin, i) => ({
          ...personOf(uin, Nick.tvalue[i], Profile.tvalue[i], Score.tvalue[i]),
          source: SOURCE_TYPE.SOURCE_TYPE_RECENT,
          lastGameType: PlayMode.tvalue[i],
          lastGameTime: PlayTime.tvalue[i],
        }));
        this.curOtherType = Other_Type.recent;
        this.hasMoreOthers = page.length >= PAGE;
        this.othersFriend = withPage(this.othersFriend, page, StartIndex.tvalue);
      }
      done();
    });
  }

  /** Asks for further friends of the platform, until some are found who are none here. */
  getFriendsData(done: () => void): void {
    const { FRIEND_TYPE_PLAT } = FRIEND_TYPE;
    const start = this.seenFriends;
    hall().GetFriendList(FRIEND_TYPE_PLAT, start, PAGE, BIT_FLAG.BIT_FLAG_PRESENT_BEAN, (_result, answer) => {
      // Nothing has changed when the same page was asked for twice.
      if (answer?.Result.tvalue !== 0 || start !== this.seenFriends) {
        done();
        return;
      }
      const { Friend, PlatFriendFlag } = answer;
      const strangers = Friend.tvalue.filter((_friend, i) => PlatFriendFlag.tvalue[i] === 1);
      const page = strangers.map(({ Uin, Nick, Profile, Score, Status }) => ({
        ...personOf(Uin.tvalue, Nick.tvalue, Profile.tvalue, Score.tvalue),
        playState: Status.tvalue,
        source: SOURCE_TYPE.SOURCE_TYPE_PLAT,
      }));
      this.fbFriend.push(...page);
      this.seenFriends += Friend.tvalue.length;
      this.hasMoreFriends = Friend.tvalue.length >= PAGE;
      if (page.length === 0 && this.hasMoreFriends) this.getFriendsData(done);
      else done();
    });
  }

  /** Forgets who could be asked. */
  clearCandidates(): void {
    this.fbFriend = [];
    this.othersFriend = [];
    this.seenFriends = 0;
    this.hasMoreFriends = this.hasMoreOthers = false;
  }

  /** How many missions wait for their reward to be taken. */
  getAward(): number {
    return this.missionList.filter((mission) => mission.state === Mission_State.Not_Award && isDone(mission))
      .length;
  }

  /** Whether all rewards have been taken. */
  finishAllMission(): boolean {
    const { missionList: missions } = this;
    return (
      missions.length > 0 &&
      missions.every((mission) => mission.state === Mission_State.Award && isDone(mission))
    );
  }
}

export const isDone = ({ counted, needed }: AddFriendMission) => counted >= needed;

function inviteeOf(player: InstanceType<typeof TInvitePlayerInfo>): Person {
  const { InvitePlayerUin, InvitePlayerNick, InvitePlayerAvatar, InvitePlayerScore } = player;
  return personOf(
    InvitePlayerUin.tvalue,
    InvitePlayerNick.tvalue,
    InvitePlayerAvatar.tvalue,
    InvitePlayerScore.tvalue,
  );
}

function missionOf(info: InstanceType<typeof TInviteFBFriendsMissionInfo>): AddFriendMission {
  return {
    id: info.InviteMissionID.tvalue,
    state: info.InviteMissionStatus.tvalue,
    needed: info.InviteFinishTotalCount.tvalue,
    counted: info.InviteCurrentUsedCount.tvalue,
    friends: info.InvitePlayerInfo.tvalue.map(inviteeOf),
    rewards: info.InviteRewardInfo.tvalue.map(({ InviteRewardItemID, InviteRewardItemCount }) => ({
      id: InviteRewardItemID.tvalue,
      count: InviteRewardItemCount.tvalue,
    })),
  };
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    AddFriendMissionModel: AddFriendMissionModel;
  }
}
DataModelManager.register('AddFriendMissionModel', AddFriendMissionModel);
