import { randomBytes } from 'node:crypto';
import { TeamRefusal } from '@/protocol/GameSvrErrorCode';
import * as svr from '@/protocol/gamesvr';
import type { Unit } from './cards';
import type { Guest } from './Guest';
import type { House } from './House';
import type { Room } from './rooms';
import { joined, Team, TeamState } from './Team';

const { TLV_TYPE: Type } = svr;

/** Teams that wait for a partner or for opponents, by the token that leads to them. */
export class Teams {
  private readonly open = new Map<string, Team>();
  /** Those that have played. For a while their room opens again for whichever member comes back first. */
  private readonly former = new Map<string, { room: Room; members: number[] }>();

  constructor(private readonly house: House) {}

  /**
   * What who comes in learns of his team, if he wants one. The game repeats the wish with every login: an
   * existing team stays.
   */
  welcome(guest: Guest, wishes: readonly InstanceType<typeof svr.TTLVUNIT>[]): Unit[] {
    const { team, room } = guest;
    if (team) return team.greeting(guest);
    const opened = svr.unitOf(wishes, Type.EM_UP_TLV_TEAMUP_CREATE_REQ);
    if (opened && room) {
      const stakeRoom = this.house.rooms.of(room.scene, opened.Jeton.tvalue) ?? room;
      return this.create(guest, stakeRoom, randomBytes(16).toString('hex')).greeting(guest);
    }
    const invitation = svr.unitOf(wishes, Type.EM_UP_TLV_TEAMUP_JOIN_REQ);
    return invitation ? this.join(guest, invitation.Owner.tvalue, invitation.Token.tvalue) : [];
  }

  private create(guest: Guest, room: Room, token: string): Team {
    const created = new Team(guest, room, token, this.house);
    this.open.set(token, created);
    return created;
  }

  private join(guest: Guest, owner: number, token: string): Unit[] {
    const wanted = this.open.get(token);
    const former = this.former.get(token);
    if (!wanted && former?.members.includes(guest.profile.uin)) {
      return this.create(guest, former.room, token).greeting(guest);
    }
    const code = wanted?.refusalFor(guest) ?? TeamRefusal.closed;
    if (!wanted || code) return [joined(owner, 0, 0, code)];
    wanted.join(guest);
    return wanted.greeting(guest);
  }

  leave(guest: Guest): void {
    const { team } = guest;
    if (team?.owner === guest) this.open.delete(team.token);
    team?.leave(guest);
  }

  /** Its match begins: nobody joins it any more. */
  close(team: Team): void {
    team.state = TeamState.plays;
    this.open.delete(team.token);
  }

  /** Its match is over, and nobody has asked for another one at the table. */
  end({ token, room, members }: Team): void {
    const { clock, settings } = this.house;
    if (this.former.has(token)) return;
    this.former.set(token, { room, members: members.map(({ profile }) => profile.uin) });
    clock.setTimeout(() => this.former.delete(token), settings.reunion);
  }
}
