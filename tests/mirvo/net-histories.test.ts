import { expect, it } from 'vitest';
import { random, randomInt } from '@/base/random';
import { EVENT_ID, eventManager } from '@/mirvo/event';
import { QvHallManager } from '@/mirvo/hall/QvHallManager';
import { linkDefaults } from '@/mirvo/net/QvFerrinConnection';
import { netStateManager } from '@/mirvo/net/QvNetStateChecker';
import { platform } from '@/mirvo/platform';
import { CReqUnlock, CRspUnlock } from '@/protocol/platform/relation';
import { configuration, Gateway, newPlayer } from './gateway';

const HISTORIES = 10_000;
const ACTIONS = 8;
/** In ms: a busy machine takes its time. */
const TIMEOUT = 300_000;

/** One player whose network, gateway and application do what they like. */
class History {
  readonly gateway: Gateway;
  readonly hall: QvHallManager;
  /** How often each request was answered, and with what. */
  readonly answers: number[][] = [];
  /** Requests that waited when the player logged out: nobody answers them. */
  private readonly forgotten = new Set<number[]>();
  isLoggedIn = false;
  private isOnline = true;
  private isAway = false;

  constructor(seed: number) {
    this.gateway = new Gateway(seed);
    platform.isOnline = () => this.isOnline;
    this.gateway.accepts = () => this.isOnline && !this.isAway;
    this.gateway.onMessage = (message) => {
      const fate = random();
      if (message.msgId !== 2053 || fate < 0.1) return;
      const reply = () => message.reply(new CRspUnlock(), fate < 0.2 ? 6100 : message.msgId);
      this.gateway.clock.setTimeout(reply, fate < 0.8 ? 50 : randomInt(0, 15000));
    };
    this.hall = new QvHallManager(newPlayer(), configuration());
    this.login();
  }

  login(): void {
    this.isLoggedIn = true;
    this.hall.connectHall((result) => result === 0 && this.hall.notifyPlayerLogin());
  }

  logout(): void {
    this.isLoggedIn = false;
    for (const answers of this.answers) if (answers.length === 0) this.forgotten.add(answers);
    this.hall.closeLink();
  }

  /** Now and then its answer makes the player ask again, or leave. */
  ask(isPlain = false): number[] {
    const answers: number[] = [];
    this.answers.push(answers);
    this.hall.sendRequest(2053, 63, new CReqUnlock(), CRspUnlock, (result) => {
      answers.push(result);
      if (isPlain || random() < 0.7) return;
      if (random() < 0.8) this.ask(random() < 0.5);
      else this.logout();
    });
    return answers;
  }

  private readonly actions: (() => void)[] = [
    () => this.ask(),
    () => this.ask(),
    () => void this.hall.sendHello(),
    () => this.gateway.socket.lose(4002),
    () => {
      this.gateway.socket.isCut = true;
    },
    () => {
      this.isOnline = !this.isOnline;
      if (!this.isOnline) this.gateway.socket.isCut = true;
    },
    () => {
      this.isAway = !this.isAway;
      if (this.isAway) this.gateway.socket.lose();
    },
    () => (this.hall.ferrinManager?.inInterrupt ? this.hall.leaveInterrupt() : this.hall.enterInterrupt()),
    () => this.gateway.sendBytes('/hall', platform.randomBytes(randomInt(0, 80))),
    () => netStateManager.pollNetworkState(),
    () => this.hall.reconnectHall(),
    () => {
      this.logout();
      this.login();
    },
  ];

  run(): void {
    for (let count = 0; count < ACTIONS; count++) {
      this.actions[randomInt(0, this.actions.length - 1)]?.();
      this.gateway.wait(random() < 0.5 ? randomInt(0, 100) : randomInt(0, 8000));
    }
  }

  /** Everything works again, and the player uses the game. */
  calmDown(): void {
    this.isOnline = true;
    this.isAway = false;
    if (this.hall.ferrinManager?.inInterrupt) this.hall.leaveInterrupt();
    for (let count = 0; count < 3; count++) {
      this.gateway.wait(12000);
      this.ask(true);
    }
    this.gateway.wait(20000);
  }

  wronglyAnswered(): number[][] {
    return this.answers.filter(
      (answers) => answers.length !== 1 && !(this.forgotten.has(answers) && answers.length === 0),
    );
  }
}

it(
  'answers every request once and ends with one link, whatever happens on the way',
  () => {
    linkDefaults.isNeedCrypt = false; // ciphers would take most of the time
    for (let seed = 1; seed <= HISTORIES; seed++) {
      const history = new History(seed);
      const { gateway, hall } = history;
      history.run();
      history.calmDown();
      expect([seed, hall.ferrinManager?.isOpen()]).toEqual([seed, history.isLoggedIn]);
      if (history.isLoggedIn) {
        gateway.onMessage = (message) => message.msgId === 2053 && message.reply(new CRspUnlock());
        const last = history.ask(true);
        gateway.wait(100);
        expect([seed, last]).toEqual([seed, [0]]);
      }
      expect([seed, history.wronglyAnswered()]).toEqual([seed, []]);
      history.logout();
      gateway.wait(1000);
      const listeners = eventManager.listenerTable.get(EVENT_ID.EVENT_ID_NOTIFY_NET_STATE_CHANGED)?.size ?? 0;
      const timers = (Reflect.get(gateway.clock, 'timers') as Map<number, unknown>).size;
      expect([seed, gateway.openLinks, listeners, timers]).toEqual([seed, 0, 0, 0]);
    }
  },
  TIMEOUT,
);
