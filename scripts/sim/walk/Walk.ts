import { SceneManager } from '@/core/scene/SceneManager';
import { type GameNode, random } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import { faults as thrown } from '../../../tests/faults';
import { openScene, time, turns } from '../../../tests/harness';
import { alertText, person, servers } from '../../../tests/login/hosts';
import { game } from '../../../tests/match/play';
import { note } from '../log';
import { Companion } from './Companion';
import { chance } from './chance';
import { Eye } from './Eye';
import { files, play } from './files';
import { Purse } from './Purse';
import { nameOf, offer, offers, tap } from './screen';
import { Terms } from './Terms';

/** Ms for which the game may still ask what to do without a line that is there again. */
const NOTICE = 2000;
/** Seconds between two looks of the others at what they were told. */
const STEP = 0.2;

/** One walk: the player, whom he meets, and what has happened. */
export class Walk {
  readonly faults: string[] = [];
  readonly others: Companion[] = [];
  /** Where he was invited by a link, oldest first. */
  readonly links: string[] = [];
  private readonly start = time.elapsed();
  /** He has left his last match without a line: it holds him, and the game leads him back when he wants to play. */
  isHeld = false;
  private wasInMatch = false;
  private wasInRoom = false;
  private lineWasBadAt = Number.NEGATIVE_INFINITY;
  private readonly purse = new Purse();
  private readonly eye = new Eye();
  private readonly terms = new Terms();
  /** Seconds between two pictures; some phones are weak. */
  frame = chance.pick([0.03, 0.1, 0.2]);

  constructor(
    readonly name: string,
    private readonly isToldAtOnce = false,
    /** What has happened, and when; those who walk together write one. */
    readonly trail: string[] = [],
    /** Other games run beside his: he does nothing that would keep them waiting. */
    readonly isInCompany = false,
  ) {}

  /** The account that he plays with now. */
  get uin(): number {
    return Number(game.userUin);
  }

  /** Whatever the servers know should soon be known here. */
  get isLineGood(): boolean {
    const isFast = servers.isOnline && servers.lineDelay <= 100 && files.areThere;
    return isFast && MirvoFacade.getCore().isHallFerrinOpened();
  }

  say(text: string): void {
    const seconds = ((time.elapsed() - this.start) / 1000).toFixed(1);
    const who = this.isInCompany ? `${this.name}: ` : '';
    this.trail.push(`${seconds.padStart(7)}  ${who}${text}`);
    note(text);
    if (this.isToldAtOnce) console.log(this.trail.at(-1));
  }

  /** Something that should not be; each once. */
  blame(fault: string): void {
    if (this.faults.includes(fault)) return;
    this.faults.push(fault);
    this.say(`!! ${fault}`);
  }

  /** Time in which everybody goes on. */
  async pass(seconds: number): Promise<void> {
    for (let gone = 0; gone < seconds; gone += STEP) {
      for (const other of this.others) other.step();
      await this.orBlame(() => play(STEP, this.frame));
      if (!this.isLineGood) this.lineWasBadAt = time.elapsed();
      this.noteLeaving();
      const account = servers.servers.accounts.get(this.uin);
      const wrong =
        account &&
        (this.terms.look(account, this.isLineGood && !alertText() && !SceneManager.isInMatch()) ??
          this.purse.look(account) ??
          this.eye.look(ownCoins()));
      if (wrong) this.blame(wrong);
    }
    if (person.closed > 0) await this.openAgain();
  }

  /** Who turns back before he has come into a room is still held by the last one. */
  private noteLeaving(): void {
    const isLineBad = time.elapsed() - this.lineWasBadAt < NOTICE;
    const hasLeft = this.wasInMatch && !SceneManager.isInMatch();
    if (hasLeft && (isLineBad || this.wasInRoom)) this.isHeld = isLineBad;
    this.wasInMatch = SceneManager.isInMatch();
    this.wasInRoom = servers.servers.game.sessionOf(this.uin) !== undefined;
  }

  /** He has left the game itself, and opens it anew. */
  private async openAgain(): Promise<void> {
    person.closed = 0;
    this.say('opens the game anew');
    await files.bring();
    await this.orBlame(() => openScene('LoginApp').then(() => {}));
  }

  /** Time in which the game draws nothing: it is hidden. */
  async rest(seconds: number): Promise<void> {
    const step = Math.max(STEP, seconds / 200);
    for (let gone = 0; gone < seconds; gone += step) {
      for (const other of this.others) other.step();
      if (turns.next) await turns.next();
      time.advance(step * 1000);
      await new Promise((resolve) => setImmediate(resolve));
    }
  }

  /** The others try much that cannot be done now. */
  async attempt(name: string, work: () => unknown): Promise<void> {
    try {
      await work();
    } catch (error) {
      this.say(`  ${name}: ${String(error).split('\n')[0]?.slice(0, 100)}`);
    }
  }

  /** What the game throws is a fault, and the player goes on. */
  private async orBlame(work: () => Promise<void>): Promise<void> {
    try {
      await work();
    } catch (error) {
      this.blame(`threw ${(error as Error).stack?.split('\n').slice(0, 6).join('\n    ')}`);
    }
    for (const error of thrown.splice(0)) this.blame(`threw ${(error as Error).stack?.slice(0, 800)}`);
  }

  /** Touches what has this name, if he can; tells whether he could. */
  async touch(name: string): Promise<boolean> {
    const node = offer(name);
    if (!node) return false;
    this.say(`touches ${nameOf(node)}`);
    tap(node);
    await this.pass(STEP);
    return true;
  }

  /** Touches whatever offers itself. */
  async touchAnything(): Promise<void> {
    const node: GameNode | undefined = chance.pick(offers());
    if (!node) return;
    this.say(`touches ${nameOf(node)}`);
    tap(node);
    await this.pass(STEP);
  }

  befriend({ uin }: Companion): void {
    servers.servers.accounts.change([this.uin, uin], (own, other) => {
      if (!own.friends.includes(uin)) own.friends = [...own.friends, uin];
      other.friends = [this.uin];
    });
  }

  /** Somebody who is not here yet; who was here at an earlier visit comes again. */
  meet(): Companion {
    const name = `${this.name}, ${this.others.length}`;
    const companion = new Companion(servers.servers, name, random);
    this.others.push(companion);
    return companion;
  }
}
