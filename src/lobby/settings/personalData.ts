import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { tell } from '@/core/ui/tell';
import { UIManager } from '@/core/ui/UIManager';
import { host, OnExitGame } from '@/core/util/host';
import { NetworkManager } from '@/hall/NetworkManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';
import type { NoticeRecord } from '../consent/AlertDMAPanel';

const windows = () => UIManager.getInstance();

/** The European question of whether the player's data may leave the region. Who refuses can only leave the game. */
export function askDataTransfer(): void {
  if (NetworkManager.onlineNetworkCheck()) transfer();
}

/** Asks whether the account and all its data are to go. */
export function askDeletion(): void {
  if (NetworkManager.onlineNetworkCheck()) confirmDeletion();
}

function transfer(): void {
  windows().ShowWindow(windowID.WindowID_AlertDataPanel, {
    content: textOf('Region.Data_Outside_Content'),
    YesLabel: textOf('Region.Agree'),
    NoLabel: textOf('Region.Disagree'),
    NoCallback: tellConsequence,
  });
  windows().HideWindow(windowID.WindowID_Setting);
}

function notice(record: NoticeRecord): void {
  windows().ShowWindow(windowID.WindowID_AlertDMAPanel, { YesLabel: textOf('Region.Back'), ...record });
  windows().HideWindow(windowID.WindowID_Setting);
}

function tellConsequence(): void {
  notice({
    Style: 2,
    Title: textOf('Region.Delete_Notice_Title'),
    content: textOf('Region.Delete_Notice_Content'),
    YesCallback: transfer,
    NoLabel: textOf('Region.Delete_Account'),
    NoCallback: () => confirmDeletion(tellConsequence),
  });
}

function confirmDeletion(back?: () => void): void {
  notice({
    Style: 1,
    Title: textOf('Region.Delete_Account'),
    content: textOf('Region.Delete_Content'),
    YesCallback: back,
    NoLabel: textOf('Region.Delete_Delete'),
    NoCallback: deleteAccount,
  });
}

function deleteAccount(): void {
  windows().showLoading();
  MirvoFacade.getHallManager().ReqDelPlayerInfoMsgPara((result, answer) => {
    windows().hideLoading();
    MirvoFacade.getLogger().info(`deleteAccount result = ${result}`);
    if (answer?.ResultID.tvalue !== 0) {
      tell(textOf('AlertText.Common_Netword_Fail'));
      return;
    }
    // His consents have ended: the Instant Games host would log him in without a question.
    if (host.isInstantGame()) DataModelManager.getModel('SessionModel').setRegionMark(false);
    // A game that cannot end itself must not log in again: that would take the deletion back.
    MirvoFacade.getCore().logoutGame(OnExitGame);
  });
}
