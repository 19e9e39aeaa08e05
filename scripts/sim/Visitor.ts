import { CRequestReadyBZQPara } from '@/protocol/gamesvr';
import type { Room } from '../../server/game/rooms';
import type { Servers } from '../../server/Servers';
import { TablePlayer } from '../../tests/server/TablePlayer';
import type { Way } from './ways';

/** A player at the tables who may leave, fall silent, lose his line, and come back. */
export class Visitor {
  /** He wants no match any more. */
  hasGone = false;
  private readonly player: TablePlayer;
  private isAway = false;
  /** Steps for which he does nothing. */
  private silence = 0;
  /** How likely he does something odd in a step. */
  private readonly mood: number;

  constructor(
    private readonly servers: Servers,
    name: string,
    private readonly room: Room,
    private readonly way: Way,
    private readonly random: () => number,
  ) {
    this.player = new TablePlayer(servers, name, random);
    this.player.usesItems = this.happens(0.5);
    this.player.undos = this.happens(0.3) ? 3 : 0;
    this.mood = this.happens(0.4) ? 0 : 0.003 * random();
    const coins = servers.accounts.get(this.uin)?.coins ?? 0;
    if (coins >= room.stake && coins <= room.mostCoins) way.sitDown(this.player);
    else this.hasGone = true;
  }

  get uin(): number {
    return this.player.uin;
  }

  act(): void {
    const { player } = this;
    if (this.hasGone || this.silence-- > 0) return;
    if (this.isAway) {
      if (this.happens(0.02)) this.comeBack();
      return;
    }
    player.step();
    const isPlaying = this.servers.game.lockOf(this.uin) !== undefined;
    if (player.hasStoodUp) this.hasGone = true;
    else if (player.result && !isPlaying) this.goOn();
    else if (!isPlaying && !this.way.wait(player)) this.hasGone = true;
    else if (this.happens(this.mood)) this.doOddly();
  }

  private happens(chance: number): boolean {
    return this.random() < chance;
  }

  private goOn(): void {
    this.player.result = undefined;
    if (this.happens(0.5)) this.player.send(15810, new CRequestReadyBZQPara());
    else this.leave();
  }

  private leave(): void {
    this.player.standUp();
    this.hasGone = true;
  }

  private doOddly(): void {
    const chance = this.random();
    if (chance < 0.3) this.leave();
    else if (chance < 0.6) this.silence = Math.floor(this.random() * 300);
    else {
      this.player.disconnect();
      this.isAway = true;
    }
  }

  private comeBack(): void {
    const { player, servers } = this;
    this.isAway = false;
    player.told.length = 0;
    player.enter(this.room.scene);
    if (servers.game.lockOf(this.uin)) player.restore();
    else this.leave();
  }
}
