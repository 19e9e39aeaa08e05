import { randomBytes } from 'node:crypto';
import { TeamRefusal } from '@/protocol/GameSvrErrorCode';
import * as svr from '@/protocol/gamesvr';
import type { Unit } from './cards';
import type { Guest } from './Guest';
import type { House } from './House';
import { hasTeams, type Room } from './rooms';
import { joined, Team, TeamState } from './Team';

const { TLV_TYPE: Type } = svr;

type Invitation = InstanceType<typeof svr.TTeamupJoinReq>;

/** Teams that wait for a partner or for opponents, by the token that leads to them. */
export class Teams {
  private readonly open = new Map<string, Team>();
  /** Those that were not left on purpose. For a while their room opens again for whichever member comes back first. */
  private readonly former = new Map<string, { room: Room; members: ReadonlySet<number> }>();

  constructor(
    private readonly house: House,
    /** Has a guest give up whatever else he has wanted. */
    private readonly free: (guest: Guest) => void,
  ) {}

  /** What who comes in learns of his team. With a wish for another one he leaves the first, unless he plays. */
  welcome(guest: Guest, wishes: readonly InstanceType<typeof svr.TTLVUNIT>[]): Unit[] {
    const { room, table } = guest;
    if (!table?.live) {
      const opened = svr.unitOf(wishes, Type.EM_UP_TLV_TEAMUP_CREATE_REQ);
      const invitation = svr.unitOf(wishes, Type.EM_UP_TLV_TEAMUP_JOIN_REQ);
      if (invitation) return this.join(guest, invitation);
      if (opened && room && hasTeams(room)) {
        return this.openFor(guest, this.house.rooms.of(room.scene, opened.Jeton.tvalue) ?? room);
      }
    }
    return guest.team?.greeting(guest) ?? [];
  }

  /** Who asks twice for the same has one room. */
  private openFor(guest: Guest, room: Room): Unit[] {
    const { team } = guest;
    if (team?.owner === guest && team.wished === room && team.state !== TeamState.plays) {
      return team.greeting(guest);
    }
    return this.create(guest, room, randomBytes(16).toString('hex'));
  }

  private create(guest: Guest, room: Room, token: string): Unit[] {
    this.free(guest);
    const created = new Team(guest, room, token, this.house);
    this.open.set(token, created);
    return created.greeting(guest);
  }

  /** Nobody becomes a partner before he has said yes to what it costs him. */
  private join(guest: Guest, wish: Invitation): Unit[] {
    const [owner, token, agreed] = [wish.Owner.tvalue, wish.Token.tvalue, wish.Reserve0.tvalue];
    const team = this.open.get(token);
    if (team && guest.team === team) return team.greeting(guest);
    const former = this.former.get(token);
    if (!team && former?.members.has(guest.profile.uin)) {
      return this.create(guest, this.house.rooms.now(former.room), token);
    }
    const room = team?.roomFor(guest);
    const code = team?.refusalFor(guest) ?? TeamRefusal.closed;
    if (team && room && !code && room.stake !== agreed) {
      return [joined(team.owner.profile.uin, room.stake, team.state, TeamRefusal.unagreed, room.scene)];
    }
    this.free(guest);
    if (!team || !room || code) return [joined(owner, 0, 0, code)];
    team.join(guest, room);
    return team.greeting(guest);
  }

  leave(guest: Guest): void {
    const { team } = guest;
    // His former partner may have opened their room again, while he played on.
    if (team?.owner === guest && this.open.get(team.token) === team) this.open.delete(team.token);
    team?.leave(guest);
  }

  /** Its match begins: nobody joins it any more. */
  close(team: Team): void {
    team.state = TeamState.plays;
    this.open.delete(team.token);
  }

  /** It is over, though nobody has left it on purpose. */
  keep({ token, room, members }: Team): void {
    const { clock, settings } = this.house;
    const earlier = this.former.get(token)?.members ?? [];
    const kept = { room, members: new Set([...earlier, ...members.map(({ profile }) => profile.uin)]) };
    this.former.set(token, kept);
    clock.setTimeout(() => {
      if (this.former.get(token) === kept) this.former.delete(token);
    }, settings.reunion);
  }
}
