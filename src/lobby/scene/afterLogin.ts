import { ConstDefine } from '@/core/const/ConstDefine';
import { LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import { Version } from '@/core/util/Version';
import { reportError } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { AbTestModel } from '@/login/AbTestModel';
import { SetAbTestType, SNSReport } from '@/login/reports/SNSReport';
import { ABTestTypes, PersonalSubTypes, ReportType } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { WHOLE_PROFILE } from '@/protocol/lobby/personalInfo';
import { SharePresentModel } from '@/rewards/SharePresentModel';
import { fetchRelief, renewRelief } from '../coins/relief';

const { HeadKeyArray, OvraLoginType, AbTestId } = ConstDefine;

/** Guests get one of the first so many built-in portraits. */
const GUEST_PORTRAITS = 12;

const session = () => DataModelManager.getModel('SessionModel');

/** The last login has not heard all yet. */
let isUnanswered = false;

/** Asks for everything that the lobby shows. For a player without the servers there is only what this device knows. */
export function fetchAfterLogin(): void {
  if (session().isOffline) {
    fetchRecords(() => {});
    abTestUpdateType();
    return;
  }
  shareProfile();
  queryProfile();
  // The backpack follows the player's records, whether these came from the server or from this device.
  fetchRecords(() => DataModelManager.getModel('BackpackDataModel').getBackpackData());
  DataModelManager.getModel('AdsGemsModel').reqLookAdFetchInfo();
  notifyUpdateFriendList();
  fetchFriends();
  openShop();
  abTestUpdateType();
  SharePresentModel.refresh();
  // Whoever starts a match is asked for his coins by it.
  fetchRelief();
  fetchMails();
  listenToHall();
  DataModelManager.getModel('RankingModel').getRankListMess(false);
  // The last question: when it is answered, a new day counts as begun.
  isUnanswered = true;
  MirvoFacade.getHallManager().reqFetchMissionMsgPara(true, false);
}

// A login may end during a match: what the lobby shows is then asked for on the way back.
MessageCenter.addListen(
  fetchAfterLogin,
  () => {
    if (SceneManager.isInMatch()) SceneManager.whenInLobby(fetchAfterLogin);
  },
  MessageIDS.MsgID_LoginEnd,
);

MessageCenter.addListen(
  fetchAfterLogin,
  () => {
    isUnanswered = false;
  },
  'MissionsTold',
);
MessageCenter.addListen(
  fetchAfterLogin,
  () => {
    if (isUnanswered) SceneManager.whenInLobby(fetchAfterLogin);
    isUnanswered = false;
  },
  MessageIDS.MsgID_HallIsBack,
);

/** Another account has gems, gifts and offers of its own. */
function forgetOffers(): void {
  DataModelManager.getModel('PersonalInfoModel').Gem = 0;
  PopupsController.getInstance().clear();
  renewRelief();
}
MessageCenter.addListen(fetchAfterLogin, forgetOffers, 'LoggedOut');

/** Asks for the player's coins, games, name and friendships. */
export function queryProfile(): void {
  if (session().isOffline) return;
  const hall = MirvoFacade.getHallManager();
  hall.queryTarvoPersonalInfo(WHOLE_PROFILE, null, hall.rspTarvoPersonalInfo);
}

export function queryFriendRequests(): void {
  if (!session().isOffline) DataModelManager.getModel('FriendsInfoModel').getApplyFriendsData();
}

/** Gives a guest his portrait, and tells the hall what the login platform calls and shows the player. */
function shareProfile(): void {
  const { userLoginType, userUin, userNickName } = session();
  if (userLoginType === LoginType.GuestLogin) {
    session().userPotraitUrl = HeadKeyArray[Number(userUin) % GUEST_PORTRAITS] ?? HeadKeyArray[0];
  }
  const { userPotraitUrl } = session();
  if (!userNickName) return;
  const profile = DataModelManager.getModel('PersonalInfoModel');
  if (userPotraitUrl) profile.PlatProfile = userPotraitUrl;
  // Shown until the hall says which portrait he has chosen.
  profile.Profile ||= userPotraitUrl;
  MirvoFacade.getHallManager().updateNickAndProfile(
    // Not everybody has a picture there.
    { PlatNick: userNickName, PlatProfile: userPotraitUrl || undefined },
    () => MirvoFacade.getLogger().info('updateNickAndProfile done'),
  );
}

function fetchRecords(done: () => void): void {
  const records = DataModelManager.getModel('GameLocalRecordModel');
  records.clearPlayerInfo();
  records.requestClientBuff(done);
}

function fetchFriends(): void {
  const friends = DataModelManager.getModel('FriendsInfoModel');
  friends.refreshFriends();
  queryFriendRequests();
  friends.checkIsShowSendBeanAction();
}

const channels: { readonly [loginType: number]: number } = {
  [LoginType.FBLogin]: OvraLoginType.Facebook,
  [LoginType.GoogleLogin]: OvraLoginType.Google,
};

/** Tells the friend service on which platform the player's friends are. In the Instant Games host their list names them. */
function notifyUpdateFriendList(): void {
  const hall = MirvoFacade.getHallManager();
  if (UITool.isAndroid()) {
    hall.notifyUpdatePlatFriend(channels[session().userLoginType] ?? OvraLoginType.Guest);
  }
}

/** Has prices, videos and gift packs known before the player asks for them. What sells them is loaded only now. */
function openShop(): void {
  if (session().isOffline || !NetworkManager.isNetworkValid()) return;
  import('../shop/prepareShop').then(({ prepareShop }) => prepareShop(), reportError);
}

/** Tells the statistics who came in. */
function abTestUpdateType(): void {
  const groups = [AbTestId.Login, AbTestId.NoviceChoice, AbTestId.UserRetention].map((test) =>
    AbTestModel.getAbTestType(test, false),
  );
  MirvoFacade.getLogger().info(`A/B groups = ${groups}`);
  const { isEuropeanPlayer, isPrivacyPolicyPanel, isNewUser } = session();
  MirvoFacade.getCore().notifySNSReport(
    ReportType.PersonalSnsType,
    PersonalSubTypes.Personal_login,
    LocalManager.getLanguageType(),
    AbTestModel.getAbTestType(AbTestId.Login, false),
    Version.Current.VersionName,
    ...[isEuropeanPlayer, isPrivacyPolicyPanel, isNewUser].map(Number),
  );
  if (host.isInstantGame()) return;
  const group = ABTestTypes[AbTestModel.getAbTestType(AbTestId.Login)];
  SNSReport.notifyReport(ReportType.ABTestType, group);
  SetAbTestType(group);
}

function fetchMails(): void {
  const showMailDot = () => MessageCenter.sendMessage(MessageIDS.MsgID_MailUpdateDot);
  DataModelManager.getModel('MailModel').requireMailData(showMailDot);
}

/** Hears from now on what the hall tells by itself. A login during a match has made a link that nobody listens to. */
export function listenToHall(): void {
  if (session().isOffline || !session().isLoggedIn) return;
  const hall = MirvoFacade.getHallManager();
  hall.addInviteEventListener();
  hall.addMailEventListener();
  hall.addTaskEventListener();
  hall.addFriendEventListener();
  hall.addChatEventListener();
}
