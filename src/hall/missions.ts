import { DataModelManager } from '@/core/model/DataModelManager';
import { Version } from '@/core/util/Version';
import { CReqMissionLogin, CReqMissionLogout } from '@/protocol/lobby/missionServer';
import {
  CReqFetchMissionMsgPara,
  CReqGetRewardMsgPara,
  CReqReportByADMsgPara,
} from '@/protocol/lobby/missions';
import { claim, claimEarned } from './claims';
import { ask, type DoneOf } from './send';
import { getPlayerInfo, signed } from './signed';

const nothing = () => {};

/** The player's missions. */
export const missions = {
  /** The mission model takes the answer. It opens the window unless `onlyRefresh`. */
  reqFetchMissionMsgPara(onlyRefresh: boolean, withAdReward: boolean) {
    return ask(signed(new CReqFetchMissionMsgPara()), (_result, answer) => {
      if (answer) DataModelManager.getModel('TaskModel').onRspFetchTask(answer, onlyRefresh, withAdReward);
    });
  },

  /** Takes a mission's reward. */
  ReqGetRewardMsgPara(
    MissionID: number,
    MissionType: number,
    done: DoneOf<typeof CReqGetRewardMsgPara> = nothing,
  ) {
    return claim(signed(new CReqGetRewardMsgPara()).fill({ MissionID, MissionType }), done);
  },

  /** An ad was watched, which brings a mission forward. */
  reqReportByADMsgPara([MissionID, MissionType, done = nothing]: readonly [
    missionId: number,
    missionType: number,
    done?: DoneOf<typeof CReqReportByADMsgPara>,
  ]) {
    return claimEarned(signed(new CReqReportByADMsgPara()).fill({ MissionID, MissionType }), done);
  },

  /** From now on the server counts what the player does. */
  reqMissionLogin() {
    const MissionClinetType = getPlayerInfo().clienttype;
    const VersionNumber = Version.getGameVerValue();
    return ask(signed(new CReqMissionLogin()).fill({ MissionClinetType, VersionNumber }), nothing);
  },

  reqMissionLogout() {
    return ask(signed(new CReqMissionLogout()), nothing);
  },
};
