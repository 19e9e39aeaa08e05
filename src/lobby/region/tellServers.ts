import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { QueryFrom } from '@/match/online/EnterRoomBehavior';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

const session = () => DataModelManager.getModel('SessionModel');
const windows = () => UIManager.getInstance();

/** Seconds until somebody who waits sees it, and until he waits no more. */
const WAITING = { showDelay: 4, closeTime: 6 };

/** Tells the servers how old the player is, and where he lives. Then an invitation that has waited for it goes on. */
export function tellServers(answered: (isInvited: boolean) => void): void {
  const { BirthTime, CountryID, CustomCountryID } = session();
  windows().showLoading(WAITING);
  MirvoFacade.getHallManager().ReqSetGlobalInfoMsgPara(
    BirthTime,
    CountryID,
    CustomCountryID,
    (result, reply) => {
      windows().hideLoading();
      const verdict = reply?.ResultID.tvalue ?? 'ResultID_Init';
      MirvoFacade.getLogger().info(`set global info result = ${result} ResultID = ${verdict}`);
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateEuropeanBG);
      const isInvited = session().IsEuropeanShareRoom;
      if (isInvited) {
        const entry = LogicUnitManager.getBehavior('EnterRoomBehavior');
        entry.ReqPlayerLockState(0, QueryFrom.QueryLock_FrmInvite);
      }
      answered(isInvited);
    },
  );
}

/** Notes that the player has been asked; the login that has waited for it sends his answers. */
export function goOnWithLogin(login: () => void): void {
  if (host.isInstantGame()) session().setRegionMark();
  else session().isLocalFinishAge = true;
  login();
  windows().showLoading({ showDelay: 0 });
}
