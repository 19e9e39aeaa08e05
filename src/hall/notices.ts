import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { SceneManager } from '@/core/scene/SceneManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { moderator } from '@/core/ui/moderator';
import { UIManager } from '@/core/ui/UIManager';
import { byteToString } from '@/core/util/bytes';
import { clock } from '@/engine';
import { EVENT_ID, offEvent, onEvent, type QvEventCallback } from '@/mirvo/event';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CNotifyChatMsg } from '@/protocol/lobby/chat';
import {
  CNotifyInviteFriendMsgPara,
  CNotifyOpFriendMsgPara,
  type TPlayerInfo,
} from '@/protocol/lobby/friends';
import { CNotifyClientMissionProgress } from '@/protocol/lobby/missionServer';
import type { CNotifyMsgNum } from '@/protocol/platform/postSvr';
import { MailTag } from '@/protocol/platform/postSvr';
import type { QvProtocol, StructClass } from '@/records';
import { onHallIsBack } from './claims';
import { refreshMails } from './mail';
import { missions } from './missions';
import { isRejected } from './rejected';
import { getPlayerInfo } from './signed';
import { webServices } from './webServices';

/** Another player invites this one into his room. */
export interface ReceivedInvitation {
  Uin: number;
  ClientType: number;
  AccountType: number;
  Nick: string;
  Profile: string;
  /** Describes the room. */
  Content: string;
  /** When it came, in ms. */
  startTime: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** One more invitation for the window that shows another. */
    ResInvitationPanelInit: [invitation: ReceivedInvitation];
    /** A mission has come forward; `id` is that of the mission server. */
    MissionProgress: { id: number; progress: number };
    /** Another player has asked to be a friend, accepted or declined: a value of `OP_TYPE`. */
    FriendChange: { player: InstanceType<typeof TPlayerInfo>; operation: number };
    /** Somebody else has said something in the lobby. */
    ChatHeard: InstanceType<typeof CNotifyChatMsg>;
    /** The player must be silent until this time in ms, also at tables. */
    Muted: number;
    /** What the player owns has changed without the game. */
    ItemsChange: undefined;
  }
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_ResInvitationPanel: [invitation: ReceivedInvitation];
  }
}

/** How long an invitation holds, in ms. */
export const INVITATION_LIFETIME = 30_000;
export const holds = ({ startTime }: ReceivedInvitation) => clock.now() < startTime + INVITATION_LIFETIME;

/** What money changes are about. */
const COINS = 1;
const ITEMS = 5;

let mailListener: QvEventCallback | undefined;

/** Has the hall link hand over every notice of a class. A second handler takes the place of the first. */
function listen<Notice extends QvProtocol>(
  Notice: StructClass<Notice> & { readonly MsgID: number },
  take: (notice: Notice) => void,
): void {
  MirvoFacade.getCore().registerHallMsgCallback(Notice.MsgID, (_link, buffer, position) => {
    const notice = new Notice();
    notice.decodeFromBuffer(buffer, position);
    take(notice);
  });
}

const isSelf = (uin: number) => uin === getPlayerInfo().uin;

/** What the hall tells by itself. The models of the features hear it, also while other events are held back. */
export const notices = {
  addInviteEventListener(): void {
    listen(CNotifyInviteFriendMsgPara, showInvitation);
  },

  addMailEventListener(): void {
    offEvent(EVENT_ID.EVENT_ID_NOTIFY_FETCH_POST_MSG, mailListener);
    mailListener = onEvent<NewMails>(EVENT_ID.EVENT_ID_NOTIFY_FETCH_POST_MSG, (_, { data }) => {
      fetchNewMails(data.orgMsg);
    });
  },

  addTaskEventListener(): void {
    listen(CNotifyClientMissionProgress, ({ MissionID, ConditionIdx, ConditionValue }) => {
      if (ConditionIdx.tvalue !== 0) return;
      const [id, progress] = [MissionID.tvalue, ConditionValue.tvalue];
      MessageCenter.sendMessage('MissionProgress', { id, progress }, false);
    });
  },

  addFriendEventListener(): void {
    listen(CNotifyOpFriendMsgPara, ({ OpPlayer, OpType }) => {
      if (isSelf(OpPlayer.Uin.tvalue)) return;
      MessageCenter.sendMessage('FriendChange', { player: OpPlayer, operation: OpType.tvalue }, false);
    });
  },

  /** The player's own messages come back with the answer to his request. */
  addChatEventListener(): void {
    listen(CNotifyChatMsg, (notice) => {
      if (isSelf(notice.UserInfo.Uin.tvalue)) return;
      MessageCenter.sendMessage('ChatHeard', notice, false);
    });
  },

  /** The link is back. Invitations need no new listener. */
  onReconnectSucc(): void {
    notices.addMailEventListener();
    notices.addTaskEventListener();
    notices.addFriendEventListener();
    notices.addChatEventListener();
    // Servers that have started anew do not know who wants to hear of his missions.
    missions.reqMissionLogin();
    webServices.queryServerTime();
    onHallIsBack();
  },
};

interface NewMails {
  orgMsg: InstanceType<typeof CNotifyMsgNum>;
}

function fetchNewMails({ m_astMsg }: NewMails['orgMsg']): void {
  const tags = m_astMsg.tvalue.map(({ m_iMsgServiceTag }) => m_iMsgServiceTag.tvalue);
  MirvoFacade.getLogger().info(`HallManager onMailChange tags = ${tags}`);
  const [fromGame, fromFriends] = [tags.includes(MailTag.system), tags.includes(MailTag.friend)];
  // The dot changes once, when both have come.
  if (fromGame) refreshMails(MailTag.system, !fromFriends);
  if (fromFriends) refreshMails(MailTag.friend);
}

/** Invitations that came while the window for an earlier one was on its way. */
let waiting: ReceivedInvitation[] = [];

/** A player in a match is not disturbed. */
function showInvitation(notice: InstanceType<typeof CNotifyInviteFriendMsgPara>): void {
  const isInMatch = SceneManager.isInMatch();
  const { Uin, ClientType, AccountType, Nick, Profile, Content } = notice;
  MirvoFacade.getLogger().info(`cNotifyInviteFriendMsgPara from ${Uin.tvalue} in match = ${isInMatch}`);
  if (isInMatch || Uin.tvalue === 0) return;
  const invitation: ReceivedInvitation = {
    Uin: Uin.tvalue,
    ClientType: ClientType.tvalue,
    AccountType: AccountType.tvalue,
    Nick: Nick.tvalue,
    Profile: Profile.tvalue,
    Content: byteToString(Content.tvalue),
    startTime: clock.now(),
  };
  // Under a finger it would be answered unread; when it has run out meanwhile, it comes no more.
  moderator.ask('call', () => {
    if (holds(invitation) && !isRejected(invitation.Uin)) openInvitation(invitation);
  });
}

function openInvitation(invitation: ReceivedInvitation): void {
  const { WindowID_ResInvitationPanel: id } = windowID;
  const windows = UIManager.getInstance();
  const add = (next: ReceivedInvitation) =>
    MessageCenter.sendMessage(MessageIDS.MsgID_ResInvitationPanelInit, [next]);
  if (windows.GetWindow(id)) add(invitation);
  else if (windows.getCurWindow(id)) waiting.push(invitation);
  else {
    waiting = [];
    // Nobody waits for it: a window that does not come is not told to the player.
    const failed = () => MirvoFacade.getLogger().error('the invitation cannot be shown');
    windows.ShowWindow(id, [invitation], null, () => waiting.splice(0).forEach(add), true, failed);
  }
}

/** Who speaks at a table though he must be silent hears of it from the hall. */
export function followMutes(): void {
  onEvent<{ until: number }>(EVENT_ID.EVENT_ID_NOTIFY_PUNISH, (_, { data }) =>
    MessageCenter.sendMessage('Muted', 1000 * data.until, false),
  );
}

/** Coins and items change also without the game: when others send some, or a purchase arrives. */
export function followMoney(): void {
  onEvent<{ moneyType: number }>(EVENT_ID.EVENT_ID_NOTIFY_MONEY_CHANGED, (_, { data }) => {
    MirvoFacade.getLogger().info(`HallManager onEnDataChange moneyType = ${data.moneyType}`);
    if (data.moneyType === COINS) OnOnlyRefreshCoins();
    if (data.moneyType === ITEMS) MessageCenter.sendMessage('ItemsChange', undefined, false);
  });
}
