import { assign } from '@/base/assign';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { clock } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import * as svr from '@/protocol/gamesvr';
import { tellEnd } from './alerts';
import { backToFriends, findFriends } from './backToFriends';
import { isLineCut, MIRVORoomService, returnToFriendsRoom } from './MIRVORoomService';
import { teamOf } from './partyUnits';
import { endOutage, isPlaying } from './reconnect';
import { onHandleNotifyGameReplay } from './replay';
import { userEnter } from './seatPlayers';

type LoginReply = InstanceType<typeof svr.CResponseLoginBZQPara> & { svrID?: number };
type Card = InstanceType<typeof svr.TPlayerDetailInfoBZQ>;

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player is back at a running match. */
    MsgID_NetworkReconnectSucc: undefined;
    /** The player is back in his friends' room. */
    PrivateRoomReplay: undefined;
  }
}

const { TLV_TYPE: Unit, PLAYER_STATUS: Status } = svr;

const game = () => DataModelManager.getModel('GameInfoModel');
const players = () => DataModelManager.getModel('PlayerInfoModel');

/** The link to the game server is open again, and the player has entered his room anew. */
export function onTableLinkRestored({ loginRsp }: { loginRsp?: LoginReply }): void {
  if (!loginRsp || !endOutage()) return;
  game().isServerBreak = false;
  // Held back by an animation, it would be dropped with what else the match comes anew for.
  MessageCenter.sendMessage('RefreshTimeout', undefined, false);
  if (isPlaying()) returnToTable(loginRsp);
  MessageCenter.sendMessage(MessageIDS.MsgID_OnHandleReconnectSucc);
}

/** Takes the player back to where the server says that he is. */
function returnToTable(reply: LoginReply): void {
  DataModelManager.getModel('charmModel').playerList = [];
  const units = reply.TLVInfo.tvalue;
  const card = svr.unitsOf(units, Unit.EM_DN_TLV_PLAYERDETAIL).at(-1);
  if (reply.ResultID.tvalue !== 0 || !card) return;
  const isPlaying = card.PlayerStatus.tvalue >= Status.E_PS_INGAME;
  const isSeatGone = !isPlaying && game().mySeatId >= 0 && !game().isMatching;
  if (!isSeatGone) assign(game(), { tableId: card.TableID.tvalue, mySeatId: card.SeatID.tvalue });
  if (game().isPrivateRoom() && !returnToFriends(card)) return;
  // The result is told from where he has sat.
  if (isSeatGone) noteStoodUp();
  else userEnter(card);
  // The match may have begun meanwhile: who leaves before he sees it would lose his stake unasked.
  if (card.PlayerStatus.tvalue === Status.E_PS_INGAME) game().gameStartTime ||= clock.now();
  if (isPlaying) returnToMatch(reply);
  if (game().isPrivateRoom()) return;
  // He has asked for another match at this table, and nobody has heard it.
  const isUnheard = players().replayfun && card.PlayerStatus.tvalue === Status.E_PS_SITDOWN;
  if (isUnheard) MIRVORoomService.reqReady();
  if (returnToTeam(units) || isPlaying) return;
  if (game().isFinishGame) MessageCenter.sendMessage(MessageIDS.MsgID_ClearTable, undefined, false);
  // Whoever was away for long is not waited for any more: he says again that he wants to play. Who came for a team
  // that is not there wants no other match.
  else if (game().isMatching && !game().isOnlineTeamUp()) MIRVORoomService.SitDown();
  else askHowItEnded(tellReturnFailed);
}

function noteStoodUp(): void {
  const self = players().GetSelfInfo();
  if (self) self.playerServerState = Status.E_PS_IDLE;
}

/**
 * The seat is gone. The server tells the result, if there is one that it still knows, before it answers. Who is away again,
 * or has lost his line, asks once more when he is back.
 */
function askHowItEnded(withoutResult: () => void): void {
  MirvoFacade.getCore().queryGameSvrInfo((result) => hearHowItEnded(result, withoutResult));
}

function hearHowItEnded(result: number, withoutResult: () => void): void {
  const isHeard = !isLineCut(result) && !game().isInBackground;
  if (isHeard && !game().isFinishGame) withoutResult();
}

const tellReturnFailed = () => tellEnd('Common_Lobby_ReturnFailed', undefined, true);

/** The team as it stands, whatever the player has missed; false when he waits in none. */
function returnToTeam(units: readonly svr.Unit[]): boolean {
  const model = DataModelManager.getModel('PartyModel');
  const { server, room, key, play } = model.party;
  const team = model.party.isTeam && teamOf(units, { server, room, key, play });
  // Until another match begins the player looks at his result.
  const isOver = team && team.phase === 'plays' && model.party.phase === 'rests';
  if (team && !isOver) model.replace(team);
  return Boolean(team);
}

/** False when he has no seat among them any more. */
function returnToFriends(card: Card): boolean {
  const { phase } = DataModelManager.getModel('PartyModel').party;
  if (returnToFriendsRoom(card)) {
    MessageCenter.sendMessage(MessageIDS.MsgID_PrivateRoomReplay);
    return true;
  }
  // Nobody has waited for him; his friends may still be there.
  noteStoodUp();
  if (phase === 'gathers' || game().isMatching) findFriends();
  else if (!game().isFinishGame) askHowItEnded(backToFriends);
  return false;
}

function returnToMatch({ svrID = 0, RoomID }: LoginReply): void {
  game().SvrId = svrID;
  game().roomId = RoomID.tvalue;
  MessageCenter.sendMessage(MessageIDS.MsgID_NetworkReconnectSucc);
  MirvoFacade.getCore().queryGameSvrInfo((result, reply) => {
    // The servers have given his seat away since they have let him in.
    const isSeatGone = !game().isPrivateRoom() && reply?.TLVInfo.tvalue.length === 0;
    if (isSeatGone) hearHowItEnded(result, tellReturnFailed);
    else onHandleNotifyGameReplay(result, reply);
  });
}
