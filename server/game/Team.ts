import { TeamRefusal } from '@/protocol/GameSvrErrorCode';
import * as svr from '@/protocol/gamesvr';
import { type Company, companions } from './Company';
import type { Unit } from './cards';
import type { Guest } from './Guest';
import type { House } from './House';
import { unasked } from './Message';
import type { Room } from './rooms';

const { TLV_TYPE: Type } = svr;

/** What a team does: it waits for its partner, is being matched, or plays. */
export const TeamState = { waits: 1, isMatched: 2, plays: 3 } as const;

const DISMISSED = 1;
const MOST_COINS = 2 ** 31 - 1;

/** Two players who look for another two. */
export class Team {
  partner?: Guest;
  state: number = TeamState.waits;
  /** What it plays for: what its owner has wished, or less for his partner's sake. */
  room: Room;

  constructor(
    readonly owner: Guest,
    readonly wished: Room,
    /** Whoever has it may join. */
    readonly token: string,
    private readonly house: House,
  ) {
    this.room = wished;
    owner.team = this;
  }

  get members(): Guest[] {
    return this.partner ? [this.owner, this.partner] : [this.owner];
  }

  get party(): Company {
    const { owner, members, room, state, token } = this;
    const isPlaying = members.some(({ table }) => table?.live);
    const phase = ({ 1: 'gathers', 2: 'searches' } as const)[state] ?? (isPlaying ? 'plays' : 'rests');
    const own = owner.profile.uin;
    return { phase, isTeam: true, key: token, stake: room.stake, owner: own, members: companions(members) };
  }

  /** Why somebody cannot be the partner; 0 when he can. */
  refusalFor(guest: Guest): number {
    if (this.state !== TeamState.waits) return TeamRefusal.closed;
    if (this.partner) return TeamRefusal.full;
    return this.roomFor(guest) ? 0 : TeamRefusal.tooPoor;
  }

  /** What the team would play for with him: its stake, or the highest lower one that he can pay. */
  roomFor(guest: Guest): Room | undefined {
    const { coins } = this.house.bank.of(guest.profile.uin);
    return this.house.rooms.upTo(this.room.scene, Math.min(coins, this.room.stake));
  }

  /** The owner hears of a lower stake first: his game starts as soon as it knows the partner. */
  join(guest: Guest, room: Room): void {
    this.partner = guest;
    guest.team = this;
    if (room !== this.room) {
      this.room = room;
      tell(this.owner, this.stakeUnit);
    }
    tell(this.owner, this.mateUnit(guest));
    this.house.awaitReturn(this.owner);
  }

  /** The owner wants opponents. */
  startMatching(): void {
    this.state = TeamState.isMatched;
    if (this.partner) tell(this.partner, { tlv: [Type.EM_DN_TLV_TEAMUP_START_ARRANGE, {}] });
  }

  /** A member has gone. Alone nobody goes on with a search for two. */
  leave(guest: Guest): void {
    guest.team = undefined;
    if (this.state === TeamState.plays || !this.partner) return;
    if (guest === this.partner) {
      this.partner = undefined;
      this.state = TeamState.waits;
      // A stake that was lowered for his sake is the owner's choice again.
      this.room = this.wished;
      tell(
        this.owner,
        { tlv: [Type.EM_DN_TLV_TEAMUP_MATE_LEAVE, { Uin: guest.profile.uin }] },
        this.stakeUnit,
      );
    } else {
      tell(this.partner, { tlv: [Type.EM_DN_TLV_TEAMUP_GAME_DISMISS, { Reason: DISMISSED }] });
      this.partner.team = undefined;
    }
  }

  /** What a member learns when he comes in. */
  greeting(guest: Guest): Unit[] {
    const { owner, partner, room, state, token } = this;
    const mate = guest === owner ? partner : owner;
    if (state !== TeamState.waits) return [this.info, ...(mate ? [this.mateUnit(mate)] : [])];
    if (guest !== owner) return [joined(owner.profile.uin, room.stake, state), this.mateUnit(owner)];
    const place = { ServerID: this.house.server, RoomID: room.id, Token: token };
    const created = { Owner: owner.profile.uin, Jeton: room.stake, Status: state, ...place };
    return [
      { tlv: [Type.EM_DN_TLV_TEAMUP_CREATE_RSP, created] },
      ...(partner ? [this.mateUnit(partner)] : []),
    ];
  }

  /** Describes the team to a member who comes back to its search, or to its match. */
  private get info(): Unit {
    const { owner, room, state, token, house } = this;
    const place = { ServerID: house.server, RoomID: room.id, Token: token };
    const info = { Uin: owner.profile.uin, Jeton: room.stake, Status: state, ...place };
    return { tlv: [Type.EM_UPDN_TLV_TEAM_ROOM_INFO, info] };
  }

  private get stakeUnit(): Unit {
    return { tlv: [Type.EM_DN_TLV_TEAMUP_CHANGE_JETON_RSP, { Jeton: this.room.stake }] };
  }

  private mateUnit({ profile }: Guest): Unit {
    const { coins, experience } = this.house.bank.of(profile.uin);
    const mate = { Uin: profile.uin, Nick: profile.name, Profile: profile.portrait, Score: experience };
    return { tlv: [Type.EM_UPDN_TLV_TEAM_MATE_INFO, { ...mate, Bean: Math.min(coins, MOST_COINS) }] };
  }
}

/** The answer to who wants to join a team; with a code he has not. */
export const joined = (owner: number, stake: number, state: number, code = 0, scene = 0): Unit => ({
  tlv: [
    Type.EM_DN_TLV_TEAMUP_JOIN_RSP,
    { Result: code, Uin: owner, Jeton: stake, Status: state, Reserve0: scene },
  ],
});

function tell(guest: Guest, ...units: Unit[]): void {
  guest.send(unasked(new svr.CNotifyInfo2ClientBZQPara().fill({ TLVInfo: units })));
}
