import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { CRspQuerySignInfoPara } from '@/protocol/lobby/activityCenter';
import type { SignInPanel } from './signIn/SignInPanel';

/** What one day of the cycle brings. */
export interface SignInDay {
  /** From 1. */
  DayIndex: number;
  ItemID: number;
  /** As it is shown, such as "5,000". */
  ItemNum: string;
}

const { WindowID_SignInPanel: windowId } = windowID;

/** The calendar, while it is open. */
const calendar = () => UIManager.getInstance().GetWindow(windowId) as SignInPanel | null;
/** It is on its way, and will show what has been heard last. */
const isOpening = () => UIManager.getInstance().getCurWindow(windowId) && !calendar();

/** The daily sign-in: a reward for each day of a cycle. The hall keeps the days. */
export class SignInModel extends DataModelBase {
  /** Proves today's sign-in to whoever doubles its reward. */
  token = '';
  /** The calendar was due before the day began, and still brings what it was due for. */
  private isYesterdays = false;
  /** The line was lost with the touch that signs, or after a match: the calendar comes with the hall. */
  isUnheard = false;
  signInCfgData = {
    /** The day of the cycle that today is, from 1. */
    ConsecLoginDays: 0,
    /** Bit 0 for day 1: signed. */
    SignInDetail: 0,
    SignInfoNum: 0,
    SignInfo: [] as SignInDay[],
    /** As the hall numbers it. */
    ShownDay: 0,
  };

  constructor() {
    super();
    MessageCenter.addListen(this, () => this.isUnheard && this.reqSignIn(), MessageIDS.MsgID_HallIsBack);
    const forget = () => {
      this.signInCfgData.ShownDay = 0; // the next player has not seen it
    };
    MessageCenter.addListen(this, forget, 'LoggedOut');
  }

  /** Opens the sign-in where today's is due. `done` goes on with what else is due in the lobby, also when the hall says nothing. */
  reqSignIn(done?: (isKnown: boolean) => void): void {
    // Just after midnight the hall still gives what was due then, if he has not signed it.
    const shownDay = this.signInCfgData.ShownDay;
    const told = (result: number, answer?: InstanceType<typeof CRspQuerySignInfoPara>) => {
      if (answer) {
        this.onRspSignInfo(result, answer);
        this.isUnheard = false;
      }
      this.isYesterdays = shownDay > 0 && answer?.ShownDay.tvalue === shownDay;
      SceneManager.whenInLobby(() => {
        if (result === 0 && !isOpening() && !calendar()?.renew())
          PopupsController.getInstance().addShowPopup({ windowId });
        done?.(answer !== undefined);
      });
    };
    MirvoFacade.getHallManager().reqQuerySignInfoPara(told, shownDay);
  }

  /** The calendar has closed: after yesterday's comes today's. */
  goOn(): void {
    if (this.isYesterdays) this.reqSignIn();
  }

  /** Takes the cycle; with any result but 0 today is signed already. */
  onRspSignInfo(result: number, answer: InstanceType<typeof CRspQuerySignInfoPara>): void {
    if (result !== 0) return;
    this.signInCfgData = {
      ConsecLoginDays: answer.ConsecLoginDays.tvalue,
      SignInDetail: answer.SignInDetail.tvalue,
      SignInfoNum: answer.SignInfoNum.tvalue,
      SignInfo: answer.SignInfo.tvalue.map(({ DayIndex, ItemID, ItemNum }) => ({
        DayIndex: DayIndex.tvalue,
        ItemID: ItemID.tvalue[0] ?? 0,
        ItemNum: FormatCoins2(ItemNum.tvalue[0] ?? 0),
      })),
      ShownDay: answer.ShownDay.tvalue,
    };
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    SignInModel: SignInModel;
  }
}
DataModelManager.register('SignInModel', SignInModel);
