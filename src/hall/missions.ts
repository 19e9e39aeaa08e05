import { MessageCenter } from '@/core/event/MessageCenter';
import { SceneManager } from '@/core/scene/SceneManager';
import { Version } from '@/core/util/Version';
import { CReqMissionLogin, CReqMissionLogout } from '@/protocol/lobby/missionServer';
import {
  CReqFetchMissionMsgPara,
  CReqGetRewardMsgPara,
  CReqReportByADMsgPara,
  type CRspFetchMissionMsgPara,
} from '@/protocol/lobby/missions';
import { claim, claimEarned } from './claims';
import { ask, type DoneOf } from './send';
import { getPlayerInfo, signed } from './signed';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** All missions; they are shown unless `onlyRefresh`, and told after a new level. */
    MissionsTold: {
      answer: InstanceType<typeof CRspFetchMissionMsgPara>;
      onlyRefresh: boolean;
      isLevelUp: boolean;
    };
  }
}

const nothing = () => {};

/** The player's missions. */
export const missions = {
  /** The missions are told to all. Their window opens unless `isRefresh`. */
  reqFetchMissionMsgPara(isRefresh: boolean, isLevelUp: boolean) {
    const isStillHere = SceneManager.noteScene();
    ask(signed(new CReqFetchMissionMsgPara()), (_result, answer) => {
      const onlyRefresh = isRefresh || !isStillHere();
      if (answer) MessageCenter.sendMessage('MissionsTold', { answer, onlyRefresh, isLevelUp }, false);
    });
  },

  /** Takes a mission's reward. */
  ReqGetRewardMsgPara(
    MissionID: number,
    MissionType: number,
    done: DoneOf<typeof CReqGetRewardMsgPara> = nothing,
  ) {
    claim(signed(new CReqGetRewardMsgPara()).fill({ MissionID, MissionType }), done);
  },

  /** An ad was watched, which brings a mission forward. */
  reqReportByADMsgPara([MissionID, MissionType, done = nothing]: readonly [
    missionId: number,
    missionType: number,
    done?: DoneOf<typeof CReqReportByADMsgPara>,
  ]) {
    claimEarned(signed(new CReqReportByADMsgPara()).fill({ MissionID, MissionType }), done);
  },

  /** From now on the server counts what the player does. */
  reqMissionLogin() {
    const MissionClinetType = getPlayerInfo().clienttype;
    const VersionNumber = Version.getGameVerValue();
    ask(signed(new CReqMissionLogin()).fill({ MissionClinetType, VersionNumber }), nothing);
  },

  reqMissionLogout() {
    ask(signed(new CReqMissionLogout()), nothing);
  },
};
