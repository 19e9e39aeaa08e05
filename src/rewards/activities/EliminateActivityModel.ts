import { windowID } from '@/core/const/windowID';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { UIManager } from '@/core/ui/UIManager';
import { readReply } from '@/hall/readReply';
import { QvRetException } from '@/mirvo/const/result';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';
import { ActivityInfo, entriesReply, gameReply, type LaidGridData } from './ActivityInfo';
import { NextPeriod } from './NextPeriod';

/** The bets on fish that the lobby offers. */
const FISH_PARTY = 1;
/** Further tries in a row after a request that was not answered in time. */
const RETRIES = 3;

/** What a service answers beside success. */
const ErrorCode = { SUCCESS: 0, ACTIVITY_EXPIRE: 15 } as const;

const hall = () => MirvoFacade.getHallManager();

/** The games in which fish disappear in lines. The server plays and pays them; here they are only shown. */
export class EliminateActivityModel extends DataModelBase {
  private readonly activity_list = new Map<number, ActivityInfo>();
  private request_Count = RETRIES;
  private readonly next = new NextPeriod(() => this.QuestEliminatInfo());

  GetActivity(id = FISH_PARTY): ActivityInfo | undefined {
    return this.activity_list.get(id);
  }

  /** Asks which activities there are; `done` hears of success. */
  QuestEliminatInfo(done?: () => void): void {
    hall().questEliminatInfo((result, reply) => {
      const isDone = result === 0 && reply?.code === ErrorCode.SUCCESS;
      const known = isDone ? readReply(reply, entriesReply) : undefined;
      if (known) {
        this.request_Count = RETRIES;
        for (const entry of known.activity_list) {
          // The last game of one that is known may still be on screen.
          const activity = this.GetActivity(entry.activity_id);
          if (activity) activity.entry = entry;
          else this.activity_list.set(entry.activity_id, new ActivityInfo(entry));
        }
        const left = this.GetActivity()?.timeLeft() ?? 0;
        if (left > 0) this.next.isKnown(left);
        done?.();
      } else if (result === QvRetException.WaitCgiRspTimeout && this.request_Count > 0) {
        this.request_Count--;
        this.QuestEliminatInfo(done);
      } else if (!this.GetActivity()?.IsTime()) this.next.isUnknown();
    });
  }

  /** Has a game played for these stakes; `done` hears of success, the player of a failure. */
  QuestStartEliminat(id: number, stakes: readonly LaidGridData[], done?: () => void): void {
    hall().questStartEliminat(id, stakes, (result, reply) => {
      const code = result === 0 ? reply?.code : result;
      const game = code === ErrorCode.SUCCESS ? readReply(reply, gameReply) : undefined;
      if (!game) {
        this.ErrorCodeHint(code || QvRetException.RspCgiParseJsonError);
        return;
      }
      this.GetActivity(id)?.InitEliminatInfo(game);
      done?.();
    });
  }

  /** Tells who still waits for a game why there is none. One may have been played and paid unheard. */
  private ErrorCodeHint(code: number | undefined): void {
    OnOnlyRefreshCoins();
    this.QuestEliminatInfo();
    const windows = UIManager.getInstance();
    if (!windows.GetWindow(windowID.WindowID_EliminatGamePanel)) return;
    windows.alertTips({
      text: code === ErrorCode.ACTIVITY_EXPIRE ? textOf('EliminatGame.Activity_Ended') : `ErrorCode=${code}`,
      confirom_cb: () => windows.ClearWindow(windowID.WindowID_EliminatGamePanel),
    });
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    EliminateActivityModel: EliminateActivityModel;
  }
}
DataModelManager.register('EliminateActivityModel', EliminateActivityModel);
