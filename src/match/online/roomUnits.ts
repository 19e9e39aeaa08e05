import { DataModelManager } from '@/core/model/DataModelManager';
import * as svr from '@/protocol/gamesvr';
import { TDateInfo } from '@/protocol/platform/dateSvr';
import type { Invitation, Party } from '../state/PartyModel';
import { awaitOthers } from '../state/way';
import { PendingEntry } from './PrivateRoomModel';

// What the game adds to its requests for a room and for a seat.

const { TLV_TYPE: Unit, TTLVUNIT } = svr;

/** Joins running matches; the other bits are of other games, and expected. */
const CAPABILITY = svr.PLAYER_CAPABILITY_DEF.EPCD_GAMEING_JOIN | 2 | 4 | 512;

export const capability = (word: number) =>
  new TTLVUNIT().fill({ tlv: [Unit.EM_DN_TLV_PLAYER_CAPABILITY, { ClientCapability: word }] });

/** For every entry; with `isTeam` also what a team of two needs. */
export function entryUnits(isTeam = true): svr.Unit[] {
  const team = isTeam ? get2v2TLVData() : undefined;
  return [capability(CAPABILITY), ...(team ? [team] : [])];
}

/** The partner follows the owner's invitation; the owner opens a room. */
function get2v2TLVData(): svr.Unit | undefined {
  const game = DataModelManager.getModel('GameInfoModel');
  const { invitation } = DataModelManager.getModel('PartyModel');
  if (!invitation && !game.isOnlineTeamUp()) return undefined;
  awaitOthers();
  if (invitation) return joinUnit(invitation);
  return new TTLVUNIT().fill({ tlv: [Unit.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton: game.stake }] });
}

function joinUnit({ owner: Owner, server: ServerID, room: RoomID, key: Token, stake }: Invitation): svr.Unit {
  const wish = { Owner, ServerID, RoomID, Token, Reserve0: stake };
  return new TTLVUNIT().fill({ tlv: [Unit.EM_UP_TLV_TEAMUP_JOIN_REQ, wish] });
}

/** For who comes back after a lost link: his team by its name, and none once he has a seat. */
export function returnUnits(party: Party): svr.Unit[] {
  const isWaiting = party.phase === 'gathers' || party.phase === 'searches';
  return [capability(CAPABILITY), ...(party.isTeam && isWaiting ? [joinUnit(party)] : [])];
}

/** For a seat: the stake that the player was shown. */
export function stakeUnits(Jeton = DataModelManager.getModel('GameInfoModel').stake): svr.Unit[] {
  return [new TTLVUNIT().fill({ tlv: [Unit.EM_UP_TLV_TEAMUP_CHANGE_JETON_REQ, { Jeton }] })];
}

/** For the seats of a team whose match is about to start. */
export function teamSeatUnits(): svr.Unit[] {
  const { Owner, Jeton } = DataModelManager.getModel('GameInfoModel').Join2v2Info;
  return [new TTLVUNIT().fill({ tlv: [Unit.EM_UPDN_TLV_TEAM_ROOM_INFO, { Uin: Owner, Jeton }] })];
}

/** For the first seat in a friends' room: what opens it. Later ones need nothing. */
export function getPrivateRoomSitTlv(): svr.Unit[] {
  const room = DataModelManager.getModel('PrivateRoomModel');
  const date = takeDate();
  if (!date) return [];
  const { DateID, DateStr, DateStrLen } = date;
  const id = DateID.tvalue;
  const text = Array.from(DateStr.tvalue, (letter) => letter.charCodeAt(0) & 0xff);
  return [
    ...stakeUnits(room.minBean),
    new TTLVUNIT().fill({ tlv: [Unit.EM_UP_TLV_APPOINTMENT_KEY, { DateInfo: date }] }),
    new TTLVUNIT().fill({
      tlv: [
        Unit.EM_UPDN_TLV_PRIVATE_TABLE_INFO,
        {
          TableKey: [...lowFirst(id.length), ...id, ...lowFirst(DateStrLen.tvalue), ...text, 0],
          RoomId: DataModelManager.getModel('GameInfoModel').roomId,
          MaxBeiNum: 0,
          Reserve: room.Reserve,
        },
      ],
    }),
    capability(0),
  ];
}

const lowFirst = (value: number) => [value & 0xff, value >> 8];

/** The appointment behind the room that the player has just made or found, until he has his seat there. */
function takeDate(): InstanceType<typeof TDateInfo> | undefined {
  const room = DataModelManager.getModel('PrivateRoomModel');
  const { joinOrCreat, joinRoomRsp, createRoomRsp } = room;
  if (joinOrCreat === PendingEntry.create) return createRoomRsp?.DateInfo;
  if (joinOrCreat !== PendingEntry.join || !joinRoomRsp) return undefined;
  const { DateID, DateStr } = joinRoomRsp;
  // With the zero byte behind the text.
  return new TDateInfo().fill({ DateID, DateStr, DateStrLen: DateStr.length + 1 });
}
