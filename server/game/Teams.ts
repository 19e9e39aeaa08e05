import { randomBytes } from 'node:crypto';
import * as svr from '@/protocol/gamesvr';
import type { Unit } from './cards';
import type { Guest } from './Guest';
import type { House } from './House';
import { roomOf } from './rooms';
import { joined, Team, TeamRefusal, TeamState } from './Team';

const { TLV_TYPE: Type } = svr;

/** Teams that wait for a partner or for opponents, by their owner's user id. */
export class Teams {
  private readonly open = new Map<number, Team>();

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
      const stakeRoom = roomOf(room.scene, opened.Jeton.tvalue) ?? room;
      const created = new Team(guest, stakeRoom, randomBytes(16).toString('hex'), this.house);
      this.open.set(guest.profile.uin, created);
      return created.greeting(guest);
    }
    const invitation = svr.unitOf(wishes, Type.EM_UP_TLV_TEAMUP_JOIN_REQ);
    return invitation ? this.join(guest, invitation.Owner.tvalue, invitation.Token.tvalue) : [];
  }

  private join(guest: Guest, owner: number, token: string): Unit[] {
    const wanted = this.open.get(owner);
    const code = wanted?.refusalFor(guest, token) ?? TeamRefusal.closed;
    if (!wanted || code) return [joined(owner, 0, 0, code)];
    wanted.join(guest);
    return wanted.greeting(guest);
  }

  leave(guest: Guest): void {
    const { team } = guest;
    if (team?.owner === guest) this.open.delete(guest.profile.uin);
    team?.leave(guest);
  }

  /** Its match begins: nobody joins it any more. */
  close(team: Team): void {
    team.state = TeamState.plays;
    this.open.delete(team.owner.profile.uin);
  }
}
