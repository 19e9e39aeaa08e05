import * as svr from '@/protocol/gamesvr';
import { unit } from './cards';
import type { Guest } from './Guest';
import type { House } from './House';
import { type Message, unasked } from './Message';
import { type Room, rooms } from './rooms';

const { TLV_TYPE: Unit } = svr;

type TLV = InstanceType<typeof svr.TTLVUNIT>;

/** What a team does: it waits for its partner, is being matched, or plays. */
export const TeamState = { waits: 1, isMatched: 2, plays: 3 } as const;

/** Why a partner cannot come in. */
export const TeamRefusal = { tooPoor: 21701, closed: 21705, full: 21708 } as const;

const DISMISSED = 1;

/** Two players who look for another two. */
export class Team {
  partner?: Guest;
  state: number = TeamState.waits;

  constructor(
    readonly owner: Guest,
    public room: Room,
    /** Whoever has it may join. */
    readonly token: string,
    private readonly house: House,
  ) {
    owner.team = this;
  }

  get members(): Guest[] {
    return this.partner ? [this.owner, this.partner] : [this.owner];
  }

  /** Why somebody cannot be the partner; 0 when he can. */
  refusalFor(guest: Guest, token: string): number {
    if (token !== this.token || this.state !== TeamState.waits) return TeamRefusal.closed;
    if (this.partner && this.partner !== guest) return TeamRefusal.full;
    return this.affordable(guest) ? 0 : TeamRefusal.tooPoor;
  }

  /** The team's stake, or the highest lower one that a partner can pay. */
  private affordable(guest: Guest): Room | undefined {
    const { coins } = this.house.bank.of(guest.profile.uin);
    return rooms.findLast(
      ({ scene, stake }) => scene === this.room.scene && stake <= Math.min(coins, this.room.stake),
    );
  }

  /** The owner hears of a lower stake first: his game starts as soon as it knows the partner. */
  join(guest: Guest): void {
    const isNew = this.partner !== guest;
    const room = this.affordable(guest) ?? this.room;
    this.partner = guest;
    guest.team = this;
    if (room !== this.room) {
      this.room = room;
      const { made, record } = unit(Unit.EM_DN_TLV_TEAMUP_CHANGE_JETON_RSP);
      record.fill({ Jeton: room.stake });
      this.owner.send(told(made));
    }
    if (isNew) this.owner.send(told(this.mateUnit(guest)));
  }

  /** The owner wants opponents. */
  startMatching(): void {
    this.state = TeamState.isMatched;
    this.partner?.send(told(unit(Unit.EM_DN_TLV_TEAMUP_START_ARRANGE).made));
  }

  /** A member has gone before the match. */
  leave(guest: Guest): void {
    guest.team = undefined;
    if (this.state === TeamState.plays) return;
    if (guest === this.partner) {
      this.partner = undefined;
      const { made, record } = unit(Unit.EM_DN_TLV_TEAMUP_MATE_LEAVE);
      record.fill({ Uin: guest.profile.uin });
      this.owner.send(told(made));
    } else if (this.partner) {
      const { made, record } = unit(Unit.EM_DN_TLV_TEAMUP_GAME_DISMISS);
      record.fill({ Reason: DISMISSED });
      this.partner.send(told(made));
      this.partner.team = undefined;
    }
  }

  /** What a member learns when he comes in. */
  greeting(guest: Guest): TLV[] {
    const { owner, partner, room, state, token } = this;
    const uin = owner.profile.uin;
    if (guest === owner) {
      const { made, record } = unit(Unit.EM_DN_TLV_TEAMUP_CREATE_RSP);
      const place = { ServerID: this.house.server, RoomID: room.id, Token: token };
      record.fill({ Owner: uin, Jeton: room.stake, Status: state, ...place });
      return partner ? [made, this.mateUnit(partner)] : [made];
    }
    return [joined(uin, room.stake, state), this.mateUnit(owner)];
  }

  /** Describes the team to a member who comes back. */
  get info(): TLV {
    const { made, record } = unit(Unit.EM_UPDN_TLV_TEAM_ROOM_INFO);
    record.fill({
      Uin: this.owner.profile.uin,
      Jeton: this.room.stake,
      Status: this.state,
      ServerID: this.house.server,
      RoomID: this.room.id,
      Token: this.token,
    });
    return made;
  }

  private mateUnit({ profile }: Guest): TLV {
    const { coins, experience } = this.house.bank.of(profile.uin);
    const { made, record } = unit(Unit.EM_UPDN_TLV_TEAM_MATE_INFO);
    record.fill({
      Uin: profile.uin,
      Bean: Math.min(coins, 2 ** 31 - 1),
      Score: experience,
      Nick: profile.name,
      Profile: profile.portrait,
    });
    return made;
  }
}

/** The answer to who wants to join a team; with a code he has not. */
export function joined(owner: number, stake: number, state: number, code = 0): TLV {
  const { made, record } = unit(Unit.EM_DN_TLV_TEAMUP_JOIN_RSP);
  record.fill({ Result: code, Uin: owner, Jeton: stake, Status: state });
  return made;
}

const told = (made: TLV): Message => unasked(new svr.CNotifyInfo2ClientBZQPara().fill({ TLVInfo: [made] }));
