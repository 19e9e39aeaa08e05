import { DataModelManager } from '@/core/model/DataModelManager';
import { BitConverter } from '@/core/util/BitConverter';
import { TeamRefusal } from '@/protocol/GameSvrErrorCode';
import * as svr from '@/protocol/gamesvr';
import type { TPrivateRoomReplayInfo } from '@/protocol/logic';
import { type Member, noParty, type Party, type PartyPhase } from '../state/PartyModel';
import { RoomNumMaxCount } from './PrivateRoomModel';
import { RoomCfgModel } from './RoomCfgModel';

// What the messages tell of a party: the units of a team, and how a friends' room is described.

const { TLV_TYPE: Unit } = svr;

/** By a team's state, a value of `EM_TEAM_STATUS`. */
const phases: { readonly [status: number]: PartyPhase } = { 2: 'searches', 3: 'plays' };
const phaseOf = (status: number, refusal = 0): PartyPhase =>
  refusal === 0 ? (phases[status] ?? 'gathers') : 'none';

type Room = Pick<
  InstanceType<typeof svr.TTeamRoomInfo>,
  'Jeton' | 'RoomID' | 'ServerID' | 'Token' | 'Status'
>;
const roomOf = ({ Jeton, RoomID, ServerID, Token }: Room): Partial<Party> => ({
  stake: Jeton.tvalue,
  room: RoomID.tvalue,
  server: ServerID.tvalue,
  key: Token.tvalue,
});

const memberOf = ({ Uin, Nick, Profile, Score }: InstanceType<typeof svr.TTeamMateInfo>): Member => ({
  uin: Uin.tvalue,
  name: Nick.tvalue,
  portrait: Profile.tvalue,
  experience: Score.tvalue,
  isAway: false,
  isReady: true,
});

function self(): Member {
  const {
    NickName: name,
    Profile: portrait,
    Score: experience,
  } = DataModelManager.getModel('PersonalInfoModel');
  const uin = Number(DataModelManager.getModel('SessionModel').userUin);
  return { uin, name, portrait, experience, isAway: false, isReady: true };
}

/** What one unit changes; nothing when it is of something else. */
function changeBy({ tlv }: svr.Unit, party: Party): Partial<Party> | undefined {
  switch (tlv.getSubtype()) {
    case Unit.EM_DN_TLV_TEAMUP_CREATE_RSP: {
      const created = tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TEAMUP_CREATE_RSP);
      const refusal = created.Result.tvalue;
      const phase = phaseOf(created.Status.tvalue, refusal);
      return { ...roomOf(created), owner: created.Owner.tvalue, phase, refusal };
    }
    case Unit.EM_DN_TLV_TEAMUP_JOIN_RSP: {
      const joined = tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TEAMUP_JOIN_RSP);
      const { Result, Jeton, Uin, Status, Reserve0: scene } = joined;
      const refusal = Result.tvalue;
      const play = RoomCfgModel.getRoomData(scene.tvalue)?.GameType ?? party.play;
      const phase = phaseOf(Status.tvalue, refusal);
      return { owner: Uin.tvalue || party.owner, stake: Jeton.tvalue || party.stake, play, phase, refusal };
    }
    case Unit.EM_UPDN_TLV_TEAM_ROOM_INFO: {
      const room = tlv.getSelectedTypeXerl(Unit.EM_UPDN_TLV_TEAM_ROOM_INFO);
      return { ...roomOf(room), owner: room.Uin.tvalue, phase: phaseOf(room.Status.tvalue) };
    }
    case Unit.EM_DN_TLV_TEAMUP_CHANGE_JETON_RSP:
      return { stake: tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TEAMUP_CHANGE_JETON_RSP).Jeton.tvalue };
    case Unit.EM_UPDN_TLV_TEAM_MATE_INFO:
      return { members: [self(), memberOf(tlv.getSelectedTypeXerl(Unit.EM_UPDN_TLV_TEAM_MATE_INFO))] };
    case Unit.EM_DN_TLV_TEAMUP_MATE_LEAVE:
      // Alone nobody goes on with a search for two.
      return { members: [self()], phase: party.phase === 'searches' ? 'gathers' : party.phase };
    case Unit.EM_DN_TLV_TEAMUP_START_ARRANGE:
      return { phase: 'searches' };
    case Unit.EM_DN_TLV_TEAMUP_GAME_DISMISS:
      return { phase: 'none', refusal: TeamRefusal.closed };
    default:
      return undefined;
  }
}

/** The team as it is after these units; the same one when they tell nothing of it. */
export function teamAfter(units: readonly svr.Unit[], known: Party): Party {
  let party = known;
  for (const unit of units) {
    const change = changeBy(unit, party);
    if (change) party = { ...party, ...change };
  }
  return party;
}

/** The team as the answer to a login describes it; nothing when the player is in none. */
export function teamOf(units: readonly svr.Unit[], wanted: Partial<Party>): Party | undefined {
  const expected: Party = { ...noParty, ...wanted, isTeam: true, members: [self()] };
  const team = teamAfter(units, expected);
  return team === expected ? undefined : team;
}

/** Where the stake stands among a friends' room's options. */
const STAKE_AT = 2;

/** A friends' room as its owner's game has written it: what is played, his colour, and the stake. */
export function friendsRoom(options: ArrayLike<number>, owner = 0, key = ''): Party {
  const [play = 1, colour = 0] = Array.from(options);
  return { ...noParty, play, colour, stake: BitConverter.ToInt32(options, STAKE_AT), owner, key };
}

/** A friends' room as the answer to a login describes it. */
export function friendsRoomTold(room: InstanceType<typeof TPrivateRoomReplayInfo>, phase: PartyPhase): Party {
  return {
    ...noParty,
    phase,
    key: String(room.DateNum.tvalue).padStart(RoomNumMaxCount, '0'),
    play: room.PlayMode.tvalue,
    colour: room.OwnerColor.tvalue,
    stake: room.Jeton.tvalue,
    owner: room.OwnerUin.tvalue,
  };
}
