import { Pursuit } from '@/base/Pursuit';
import { BehaviorBase } from '@/core/behavior/BehaviorBase';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import type { FriendsRoomRecord } from '@/hall/platform';
import { reportStage } from '@/hall/reportStage';
import { QvRetException } from '@/mirvo/const/result';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import type { CRspRecommandRoom } from '@/protocol/platform/quick';
import { enLockType, enLockTypes } from '@/protocol/platform/relation';
import { textOf } from '@/text';
import { tellNoConnection } from './alerts';
import { askAgain } from './askAgain';
import { RoomCfgModel } from './RoomCfgModel';
import { withRooms } from './rooms';

/** What a player wants who is asked for. */
export const QueryFrom = {
  QueryLock_FrmNone: 'None',
  QueryLock_FrmCreate: 'Create',
  QueryLock_FrmJoin: 'Join',
  QueryLock_FrmInvite: 'Invite',
  QueryLock_LoginEnd: 'LoginEnd',
} as const;
type Reason = (typeof QueryFrom)[keyof typeof QueryFrom];

/** How the player comes into a room: 0 for one of a stake, else a value of `QueryFrom`. */
export type EntryOrigin = 0 | Reason;

/** Whether the player is held by a room that he has not left, and by which. */
type PlayerLock = InstanceType<typeof CRspRecommandRoom>;

type Answered = (result: number, lock?: PlayerLock) => void;

/** What tells the stake of a room that has no scene yet: the number of a friends' room, or the least that it can be. */
interface Price {
  friends?: string;
  stake?: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player may enter a room now, unless the game state says that he is held. */
    ReturnLockState: [result: number, reason: Reason, lock?: PlayerLock];
  }
}

/** Whether the servers gave no answer at all. */
export function isUnanswered(result: number): boolean {
  const { NetIsNotConnectWhenSend, ReqMsgWaitRspTimeout, FerrinNetError } = QvRetException;
  return result === NetIsNotConnectWhenSend || result === ReqMsgWaitRspTimeout || result === FerrinNetError;
}

const { QueryLock_FrmNone, QueryLock_FrmCreate, QueryLock_FrmJoin, QueryLock_FrmInvite, QueryLock_LoginEnd } =
  QueryFrom;

/** Above the windows that may be open in the lobby. */
const QUESTION_LEVEL = 12;

/** Finds out whether a player may enter a room, or is still held by another: he goes back there, or out of it. */
export class EnterRoomBehavior extends BehaviorBase {
  /** The room that was asked for last, and why. */
  sceneId = 0;
  qryFrm: Reason = QueryLock_FrmNone;
  private price: Price = {};

  private readonly game = DataModelManager.getModel('GameInfoModel');
  /** The latest question; a newer one makes its answer void. */
  private readonly question = new Pursuit(MirvoFacade.getCore().playerInfo.room);
  /** The question under way is the player's own wish for a room: its answer also tells him of a match that holds him. */
  isPlayerAsking = false;

  /** Asks for the room that is wanted; 0 for none yet, or for that of friends. */
  ReqPlayerLockState(
    sceneId: number,
    reason: Reason,
    answered: Answered = this.RspPlayerLockState,
    price: Price = {},
  ): void {
    this.sceneId = sceneId;
    this.qryFrm = reason;
    this.price = price;
    if (!this.game.isLoggedIn) {
      UIManager.getInstance().hideLoading();
      SceneManager.returnSelectScene();
      return;
    }
    if (sceneId > 0) MessageCenter.sendMessage('ClearShareInfo');
    this.question.begin();
    this.isPlayerAsking = reason !== QueryLock_LoginEnd;
    this.question.holds(() => {
      this.isPlayerAsking = false;
    });
    const query = (done: Answered) => MirvoFacade.getCore().queryPlayerLockState(this.question.whileOn(done));
    query((result, lock) => {
      const again = this.question.whileOn(() => query(answered));
      const end = this.question.whileOn(() => answered(result, lock));
      if (!askAgain(result, again, end)) end();
    });
  }

  /** Takes the answer, and tells whoever waits for it. */
  readonly RspPlayerLockState: Answered = (result, lock) => {
    const { game } = this;
    this.isPlayerAsking = false;
    game.IsLocked = 0;
    game.reconnectState = false;
    if (isUnanswered(result)) {
      reportStage(GAME_STATE_TYPE.GST_REQ_LOCK_FAILED);
      if (!game.isInBackground) MirvoFacade.getCore().ReconnectToHallSvr();
      tellNoConnection(() => SceneManager.returnSelectScene());
      return;
    }
    // Who wants something else now lets his friends go on without him.
    const isHeld = lock?.LockType.tvalue === enLockType.en_lock_money || this.qryFrm === QueryLock_LoginEnd;
    if (result === 0 && lock && isHeld) game.IsLocked = lock.IsLocked.tvalue;
    if (game.IsLocked !== 0 && lock && !this.goBack(result, lock)) return;
    MessageCenter.sendMessage('ReturnLockState', [result, this.qryFrm, lock]);
  };

  /** Leads the player to the room that holds him; false when it is none that can be played. */
  private goBack(result: number, lock: PlayerLock): boolean {
    const { game, sceneId, qryFrm } = this;
    const [serverId, roomId, held] = [
      lock.SearchResultInfo.SvrID.tvalue,
      lock.SearchResultInfo.RoomID.tvalue,
      lock.SearchResultInfo.SceneID.tvalue,
    ];
    const leave = () => {
      game.roomId = roomId;
      this.notEnterLockRoom(serverId, roomId, sceneId, result, qryFrm);
      game.reconnectState = false;
    };
    const room = RoomCfgModel.getRoomData(held);
    if (!room) {
      leave();
      return false;
    }
    game.reconnectState = true;
    reportStage(GAME_STATE_TYPE.GST_REQ_LOCK_SUCCEED);
    const enter = () => {
      game.choose(room);
      game.roomId = roomId;
      withRooms((rooms) => rooms.EnterLockRoom(serverId, roomId));
    };
    if (held === sceneId) enter();
    else {
      const stay = () => this.ifOpen(() => giveUp(lock.LockType.tvalue, leave, enter), enter);
      ask('Common_Lobby_ReturnGame', enter, stay);
    }
    return true;
  }

  /** Nobody gives his match up for a room that he cannot enter or pay: he hears it, and goes back. */
  private ifOpen(goOn: () => void, enter: () => void): void {
    const windows = UIManager.getInstance();
    const decide = (refusal?: string) => {
      if (!refusal) goOn();
      else
        windows.ask({
          mainText: textOf(`AlertText.${refusal}`),
          singleText: textOf('AlertText.Button_Common_Confirm'),
          singleCallBack: enter,
          zIndex: QUESTION_LEVEL,
        });
    };
    const { friends, stake = RoomCfgModel.getRoomData(this.sceneId)?.minbean ?? 0 } = this.price;
    if (!friends) {
      decide(ownCoins() < stake ? 'Common_Scene_Online_LessCoins' : undefined);
      return;
    }
    windows.showLoading({ showDelay: 1, closeTime: 60 });
    const found = (_result: number, room?: FriendsRoomRecord) => {
      windows.hideLoading();
      if (!room) decide('Common_Netword_Fail');
      else
        import('./joinRoom').then(
          this.question.whileOn(({ refusalOf }) => decide(refusalOf(room))),
          goOn,
        );
    };
    MirvoFacade.getHallManager().reqQueryDateByDateStr(friends, this.question.whileOn(found));
  }

  /** Enters the room that holds the player only to leave it, and goes on to the one that he wants. */
  notEnterLockRoom(
    serverId: number,
    roomId: number,
    sceneId: number,
    lockResult: number,
    reason: Reason,
  ): void {
    const entered = (result: number) => {
      if (result === 0) this.enterNewRoom(sceneId, reason, lockResult);
      else SceneManager.returnSelectScene();
    };
    withRooms((rooms) => rooms.EnterLockRoom(serverId, roomId, entered));
  }

  /** Leaves the present room and goes on to the one that the player wants. */
  enterNewRoom(sceneId: number, reason: Reason, lockResult: number, stoodUp?: () => void): void {
    withRooms((rooms) =>
      rooms.OnStandUp(() => {
        stoodUp?.();
        rooms.LeaveRoom(() => this.goOn(sceneId, reason, lockResult));
      }),
    );
  }

  private goOn(sceneId: number, reason: Reason, lockResult: number): void {
    const { game } = this;
    if (reason !== QueryLock_FrmJoin && reason !== QueryLock_FrmInvite) {
      const room = RoomCfgModel.getRoomData(sceneId);
      if (!room) {
        SceneManager.returnSelectScene();
        return;
      }
      game.reconnectState = false;
      game.choose(room);
      if (reason !== QueryLock_FrmCreate) {
        game.IsLocked = 1;
        enterFromAnywhere(sceneId);
        return;
      }
    }
    // Whoever has asked creates the room, or joins it.
    game.IsLocked = 0;
    MessageCenter.sendMessage('ReturnLockState', [lockResult, reason]);
  }
}

/** Who stays away from his match loses it, and an owner closes his room: he is asked as by their back arrows. */
function giveUp(lockType: number, leave: () => void, enter: () => void): void {
  if (lockType === enLockType.en_lock_money) ask('Common_Game_Online_Leave', leave, enter, true);
  else if (lockType === enLockTypes.lck_exclusive) ask('Game_Friend_Leave_Room', leave, enter, true);
  else leave();
}

function ask(
  question: string,
  confirmCallback: () => void,
  cancelCallback: () => void,
  isLoss = false,
): void {
  UIManager.getInstance().ask({
    mainText: textOf(`AlertText.${question}`),
    confirmText: textOf('AlertText.Button_Common_Yes'),
    cancelText: textOf('AlertText.Button_Common_No'),
    confirmCallback,
    cancelCallback,
    isLoss,
    zIndex: QUESTION_LEVEL,
  });
}

function enterFromAnywhere(sceneId: number): void {
  const enter = () => withRooms((rooms) => rooms.SceneRoomSendEnterRoom(sceneId));
  if (SceneManager.isInMatch()) enter();
  else SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, enter);
}

declare module '@/core/behavior/LogicUnitManager' {
  interface Behaviors {
    EnterRoomBehavior: EnterRoomBehavior;
  }
}
LogicUnitManager.register('EnterRoomBehavior', EnterRoomBehavior);
