import { assign } from '@/base/assign';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { tell } from '@/core/ui/tell';
import { UIManager } from '@/core/ui/UIManager';
import { TeamRefusal } from '@/protocol/GameSvrErrorCode';
import { textOf } from '@/text';
import { agreeToStake } from '../online/agreeToStake';
import { QueryFrom } from '../online/EnterRoomBehavior';
import { RoomCfgModel } from '../online/RoomCfgModel';
import { withRooms } from '../online/rooms';
import { isOwner, type Member, type Party } from '../state/PartyModel';
import type { SeatedPlayer } from '../state/seating';
import { awaitOthers, sit } from '../state/way';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The stake has changed, and with it what can be won. */
    UpdateRewardPool: undefined;
  }
}

// The windows of a team open and close by what it does.

const PARTNER_SEAT = 2;

const game = () => DataModelManager.getModel('GameInfoModel');
const windows = () => UIManager.getInstance();

/** Why a player has to leave; anything else is told by its number. */
const reasons: { readonly [code: number]: string } = {
  [TeamRefusal.tooPoor]: 'Common_Scene_Online_LessCoins',
  [TeamRefusal.closed]: 'Game_Friend_Join_Room_Closed',
  21707: 'Game_Friend_Join_No_Extra_Seat',
  [TeamRefusal.full]: 'Game_Friend_Join_No_Extra_Seat',
  21709: 'Game_Friend_Join_No_Extra_Seat',
};

export function showParty({ party, former }: PayloadOf<'PartyChanged'>): void {
  if (!party.isTeam || !SceneManager.isInMatch() || SceneManager.isLeaving()) return;
  if (party.phase !== 'none') takeRoom(party);
  if (party.phase === 'gathers' || party.phase === 'searches') seatPartner(party);
  if (party.phase === 'gathers') gather(party, former);
  else closeRoom();
  if (party.phase === 'none' && party.refusal === TeamRefusal.unagreed) askToJoin(party);
  else if (party.phase === 'none' && party.refusal) tellRefusal(party.refusal);
  else if (party.phase === 'searches') search(former);
  else if (party.phase === 'plays' && former.phase === 'gathers') enterTable(true);
}

function takeRoom({ stake, room, server }: Party): void {
  const row = RoomCfgModel.roomOfStake(game().gameType, stake);
  const isNew = stake !== game().stake;
  if (row) game().choose(row);
  assign(game(), { stake, roomId: room, SvrId: server });
  if (isNew) MessageCenter.sendMessage(MessageIDS.MsgID_UpdateRewardPool, undefined, false);
}

/** The partner sits opposite the player as soon as he has come. */
function seatPartner({ members }: Party): void {
  const roster = DataModelManager.getModel('PlayerInfoModel');
  const [, partner] = members;
  const seated = roster.getPlayer(PARTNER_SEAT);
  if (partner?.uin === seated?.playerUin) return;
  if (seated) {
    roster.removePlayer(PARTNER_SEAT);
    MessageCenter.sendMessage(MessageIDS.MsgID_RemovePlayer, PARTNER_SEAT, false);
  }
  if (partner) roster.AddPlayerInfo(cardOf(partner), PARTNER_SEAT);
}

/** The table tells the rest. */
const cardOf = ({ uin, name, portrait, experience }: Member): SeatedPlayer => ({
  dwPlayerUin: uin,
  szNick: name,
  szHeadUrl: portrait,
  llscore: experience,
  llMoney: 0,
  nPlayerID: 0,
  shPlayerStatus: 0,
  shSeatID: 0,
  nAccountType: 0,
  nClientType: 0,
  szOpenID: '',
});

/** The room opens, unless the player is just looking for a partner, or has found him. */
function gather(party: Party, former: Party): void {
  const { WindowID_InviteTeamUpPanel, WindowID_ReqInvitationPanel } = windowID;
  const hasPartner = party.members.length > 1;
  if (hasPartner || former.phase !== 'gathers') windows().withdraw(WindowID_ReqInvitationPanel);
  if (hasPartner && isOwner(party)) {
    DataModelManager.getModel('PartyModel').change({ phase: 'searches' });
    return;
  }
  if (former.phase !== 'gathers') windows().hideLoading(true);
  if (windows().getCurWindow(WindowID_ReqInvitationPanel)) return;
  windows().ShowWindow(WindowID_InviteTeamUpPanel, undefined, null, undefined, false);
}

function closeRoom(): void {
  const { WindowID_InviteTeamUpPanel, WindowID_ReqInvitationPanel, WindowID_RankPlayerInfo } = windowID;
  for (const id of [WindowID_InviteTeamUpPanel, WindowID_ReqInvitationPanel, WindowID_RankPlayerInfo]) {
    windows().withdraw(id);
  }
}

/** Brings the table into the scene; a match may have started meanwhile. A former search may still hold messages back. */
function enterTable(isInGame: boolean): void {
  if (isInGame) sit(true);
  else awaitOthers();
  MessageCenter.sendMessage(MessageIDS.MsgID_EnterRoomSucceed, 0, false);
}

/** The team waits for opponents, however long it takes. */
function search(former: Party): void {
  if (former.phase !== 'searches') {
    enterTable(false);
    windows().request({ id: windowID.WindowID_PrizePanel, isRemark: true, failed: () => {} });
  }
  MessageCenter.sendMessage(MessageIDS.MsgID_MatchGame, null, false);
}

/** The player sees what his partner plays for before he joins him. */
function askToJoin(party: Party): void {
  const join = () => {
    DataModelManager.getModel('PartyModel').invitation = party;
    game().chooseMode(party.play, ConstDefine.PLAYER_FOUR);
    withRooms((rooms) => rooms.Team2V2SendEnterRoom(party.server, party.room, QueryFrom.QueryLock_FrmInvite));
  };
  agreeToStake(party, join, () => DataModelManager.getModel('PlayerInfoModel').ExitGame());
}

function tellRefusal(code: number): void {
  DataModelManager.getModel('MainChatModel').isTeamRecruitment = false;
  const reason = reasons[code];
  tell(reason ? textOf(`AlertText.${reason}`) : `Come in Room Error Code:\n${code}`, () => {
    const pattern = `${game().gameType},${ConstDefine.PLAYER_FOUR}`;
    LocalManager.setString(ConstDefine.LocalSavedData.OnlinePattern, pattern);
    DataModelManager.getModel('PlayerInfoModel').ExitGame();
  });
}
