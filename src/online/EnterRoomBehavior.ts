import { BehaviorBase } from '@/core/behavior/BehaviorBase';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { QvRetException } from '@/mirvo/const/result';

import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { tellNoConnection } from './tellNoConnection';

/** What a player wants who is asked for. */
export const QueryFrom = {
  QueryLock_FrmNone: 'None',
  QueryLock_FrmCreate: 'Create',
  QueryLock_FrmJoin: 'Join',
  QueryLock_FrmInvite: 'Invite',
  QueryLock_LoginEnd: 'LoginEnd',
} as const;
type Reason = (typeof QueryFrom)[keyof typeof QueryFrom];

/** Whether the player is held by a room that he has not left: 1 or 0. */
interface PlayerLock {
  IsLocked: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Whether another room still holds the player, and what he was asked for. */
    ReturnLockState: [result: number, reason: Reason, lock?: PlayerLock];
  }
}

type Answered = (result: number, lock?: PlayerLock) => void;

/** Whether the servers gave no answer at all. */
export function isUnanswered(result: number): boolean {
  return result === QvRetException.NetIsNotConnectWhenSend || result === QvRetException.ReqMsgWaitRspTimeout;
}

/** Finds out whether a player may enter a room, or is still held by another. */
export class EnterRoomBehavior extends BehaviorBase {
  private qryFrm: Reason = QueryFrom.QueryLock_FrmNone;

  /** Asks for the room that is wanted; 0 for none yet. */
  ReqPlayerLockState(sceneId: number, reason: Reason, answered: Answered = this.RspPlayerLockState): void {
    this.qryFrm = reason;
    if (DataModelManager.getModel('GameInfoModel').loginRes !== 0) {
      UIManager.getInstance().hideLoading();
      SceneManager.returnSelectScene();
      return;
    }
    if (sceneId > 0) MessageCenter.sendMessage('ClearShareInfo');
    MirvoFacade.getCore().queryPlayerLockState(answered);
  }

  /** Notes the answer and tells whoever waits for it. */
  readonly RspPlayerLockState: Answered = (result, lock) => {
    const game = DataModelManager.getModel('GameInfoModel');
    const counts = result === 0 && this.qryFrm !== QueryFrom.QueryLock_FrmInvite;
    game.IsLocked = counts ? (lock?.IsLocked ?? 0) : 0;
    game.reconnectState = false;
    if (isUnanswered(result)) {
      MirvoFacade.getHallManager().reportGameStage(GAME_STATE_TYPE.GST_REQ_LOCK_FAILED);
      tellNoConnection(() => SceneManager.returnSelectScene());
      return;
    }
    game.SerchLabel = 0;
    MessageCenter.sendMessage('ReturnLockState', [result, this.qryFrm, lock]);
  };
}

declare module '@/core/behavior/LogicUnitManager' {
  interface Behaviors {
    EnterRoomBehavior: EnterRoomBehavior;
  }
}
LogicUnitManager.register('EnterRoomBehavior', EnterRoomBehavior);
