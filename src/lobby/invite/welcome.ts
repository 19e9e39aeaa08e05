import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { EM_SHOW_TYPE } from '@/protocol/lobby/activityCenter';
import { RedEnvelopeModel } from '@/rewards/RedEnvelopeModel';
import { offerRelief } from '../coins/relief';
import { NoticeManager } from '../notice/NoticeManager';

const { WindowID_NewUserSelectPanel, WindowID_NewUserGiftPanel, WindowID_InvitePresent } = windowID;

type Welcome =
  typeof WindowID_NewUserSelectPanel | typeof WindowID_NewUserGiftPanel | typeof WindowID_InvitePresent;

const open = (windowId: Welcome) => PopupsController.getInstance().addShowPopup({ windowId });

/** What opens by itself in the lobby, one window after the other: after a login, and in an open game on a new day. */
export function welcome(isNewDay = false): void {
  const announcements = DataModelManager.getModel('AnnouncementModel');
  if (isNewDay) announcements.checkThoseOfToday();
  else announcements.checkLoginAfterAnnouncement();
  DataModelManager.getModel('NewPlayerGiftModel').refresh();
  if (DataModelManager.getModel('SessionModel').isNewUser) open(WindowID_NewUserSelectPanel);
  offerGifts(goOn);
}

/** The hall has not said yet what it gives today. */
let areGiftsUnknown = false;

/** What newcomers get, and everybody who comes. */
function offerGifts(then?: () => void): void {
  const gifts = DataModelManager.getModel('NewUserActivityModel');
  areGiftsUnknown = false;
  const shownDay = UIManager.getInstance().GetWindow(WindowID_NewUserGiftPanel) ? gifts.shownDay : 0;
  gifts.refresh((isKnown) => {
    // A newcomer may have begun to play.
    SceneManager.whenInLobby(() => {
      if (isKnown && gifts.showType === EM_SHOW_TYPE.EM_SHOW_TYPE_POPUP) open(WindowID_NewUserGiftPanel);
      DataModelManager.getModel('SignInModel').reqSignIn((isSignInKnown) => {
        areGiftsUnknown = !isKnown || !isSignInKnown;
        then?.();
      });
    });
  }, shownDay);
}
MessageCenter.addListen(welcome, () => areGiftsUnknown && offerGifts(), MessageIDS.MsgID_HallIsBack);

/** Coins for inviting friends, where this host offers them by itself. */
export function offerInvitations(): void {
  const invite = CommonCfgModel.getCommonDataByKey<{ isAutoOpen?: boolean[] }>('InvitePanel');
  if (invite?.isAutoOpen?.[host.isInstantGame() ? 0 : 1]) open(WindowID_InvitePresent);
}

function goOn(): void {
  offerInvitations();
  NoticeManager.checkNotice(ConstDefine.NoticeDataType.notice_after_login);
  RedEnvelopeModel.checkAutoAlert();
  offerRelief();
}
