import { expect, it } from 'vitest';
import { random, randomInt } from '@/base/random';
import { EVENT_ID, eventManager } from '@/mirvo/event';
import { QvGameRoomManager } from '@/mirvo/gamesvr/QvGameRoomManager';
import type { QvGameSvrFerrin } from '@/mirvo/gamesvr/QvGameSvrFerrin';
import { QvHallManager } from '@/mirvo/hall/QvHallManager';
import { linkDefaults } from '@/mirvo/net/QvFerrinConnection';
import { QvMsgCacheBuffer } from '@/mirvo/net/QvMsgCacheBuffer';
import { platform } from '@/mirvo/platform';
import * as gamesvr from '@/protocol/gamesvr';
import { CReqUnlock, CRspUnlock } from '@/protocol/platform/relation';
import type { QvStruct } from '@/records';
import type { MemorySocket } from '../memorySockets';
import { configuration, Gateway, newPlayer, type Received, wrapped } from './gateway';

const HISTORIES = 4000;
const ACTIONS = 40;
/** In ms: a busy machine takes its time. */
const TIMEOUT = 300_000;

const ROOM = '/gamesvr.3001';
const UNLOCK = 2053;
const { MSGID_C2S_BZQ_LOGIN: LOGIN, MSGID_C2S_BZQ_LOGOUT: LOGOUT } = gamesvr;

/** How often each request was answered, and with what. */
class Answers {
  private readonly all: number[][] = [];
  /** Requests that waited when the player closed the link: nobody answers them. */
  private readonly forgotten = new Set<number[]>();

  expect(): number[] {
    const answers: number[] = [];
    this.all.push(answers);
    return answers;
  }

  forget(): void {
    for (const answers of this.all) if (answers.length === 0) this.forgotten.add(answers);
  }

  isWaiting(): boolean {
    return this.all.some((answers) => answers.length === 0 && !this.forgotten.has(answers));
  }

  wrong(): number[][] {
    return this.all.filter(
      (answers) => answers.length !== 1 && !(this.forgotten.has(answers) && answers.length === 0),
    );
  }
}

class Rooms extends QvGameRoomManager {
  readonly answers = new Answers();

  override createLink(): QvGameSvrFerrin {
    const link = super.createLink();
    const close = link.close.bind(link);
    link.close = (done) => {
      this.answers.forget();
      return close(done);
    };
    return link;
  }
}

/** What a game server sends. */
function wrapper(msgId: number): [msgId: number, body: QvStruct] {
  const Answer = msgId === LOGIN ? gamesvr.CResponseLoginBZQPara : gamesvr.CResponseHelloBZQPara;
  return [gamesvr.MSGID_S2C_BZQ_WRAPPER_MESSAGE, wrapped([msgId, new Answer()])];
}

/** One player whose network, gateway and application do what they like. */
class History {
  readonly gateway: Gateway;
  readonly hall: QvHallManager;
  readonly rooms: Rooms;
  readonly answers = new Answers();
  isLoggedIn = false;
  private isOnline = true;
  private isAway = false;

  constructor(seed: number) {
    this.gateway = new Gateway(seed);
    platform.isOnline = () => this.isOnline;
    this.gateway.accepts = () => this.isOnline && !this.isAway;
    this.gateway.openDelay = () => (random() < 0.2 ? randomInt(0, 9000) : 10);
    this.gateway.onMessage = (message) => this.serve(message);
    const [player, config] = [newPlayer(), configuration()];
    this.hall = new QvHallManager(player, config);
    this.rooms = new Rooms(this.hall, player, config, new QvMsgCacheBuffer());
    this.login();
  }

  /** The servers answer at once, late, wrongly, or never. */
  private serve({ path, msgId, reply, push }: Received, fate = random()): void {
    const isSilent = fate < 0.1;
    if (isSilent || (path !== ROOM && msgId !== UNLOCK)) return;
    const answer = () => {
      if (path === ROOM) push(...wrapper(msgId));
      else reply(new CRspUnlock(), fate < 0.2 ? 6100 : msgId);
    };
    this.gateway.clock.setTimeout(answer, fate < 0.3 ? randomInt(0, 15000) : 50);
  }

  login(): void {
    this.isLoggedIn = true;
    this.hall.connectHall((result) => result === 0 && this.hall.notifyPlayerLogin());
  }

  logout(): void {
    this.isLoggedIn = false;
    this.answers.forget();
    this.hall.closeLink();
  }

  /** Now and then its answer makes the player ask again, or leave. */
  ask(isPlain = false): number[] {
    const answers = this.answers.expect();
    this.hall.sendRequest(UNLOCK, 63, new CReqUnlock(), CRspUnlock, (result) => {
      answers.push(result);
      if (isPlain || random() < 0.7) return;
      if (random() < 0.8) this.ask(random() < 0.5);
      else this.logout();
    });
    return answers;
  }

  enterRoom(): void {
    const answers = this.rooms.answers.expect();
    this.rooms.enterGameRoomBySvrInfo(3001, 2, [], (result) => answers.push(result));
  }

  /** Of two equal requests the later one takes the answer, so each is made alone. */
  askRoom(): number[] | undefined {
    if (!this.rooms.ferrinManager || this.rooms.answers.isWaiting()) return undefined;
    const answers = this.rooms.answers.expect();
    this.rooms.standUp(0, 2, (result) => answers.push(result));
    return answers;
  }

  leaveRoom(): void {
    this.rooms.leaveGameRoom();
  }

  /** The player has entered elsewhere. */
  private endSession(): void {
    this.gateway.push(ROOM, ...wrapper(LOGOUT));
    const isRoom = ({ address, readyState }: MemorySocket) => address.endsWith(ROOM) && readyState === 1;
    const room = this.gateway.sockets.findLast(isRoom);
    this.gateway.clock.setTimeout(() => room?.lose(4008), 20);
  }

  /** As the game does it when it comes back to the front. */
  private returnToMatch(): void {
    this.rooms.closeLink();
    if (!this.rooms.isKicked()) this.rooms.reconnectNow();
  }

  private readonly hallActions: (() => void)[] = [
    () => this.ask(),
    () => this.ask(),
    () => void this.hall.sendHello(),
    () => this.gateway.socket.lose(4002),
    () => {
      this.gateway.socket.isCut = true;
    },
    () => {
      this.isOnline = !this.isOnline;
      if (!this.isOnline) for (const socket of this.gateway.sockets) socket.isCut = true;
    },
    () => {
      this.isAway = !this.isAway;
      if (this.isAway) for (const socket of this.gateway.sockets) socket.lose();
    },
    () => (this.hall.ferrinManager?.inInterrupt ? this.hall.leaveInterrupt() : this.hall.enterInterrupt()),
    () => this.gateway.sendBytes('/hall', platform.randomBytes(randomInt(0, 80))),
    () => this.hall.reconnectHall(),
    () => {
      this.logout();
      this.login();
    },
  ];

  private readonly roomActions: (() => void)[] = [
    () => this.enterRoom(),
    () => this.enterRoom(),
    () => this.askRoom(),
    () => this.askRoom(),
    () => this.leaveRoom(),
    () => this.returnToMatch(),
    () => this.endSession(),
    () => this.gateway.sendBytes(ROOM, platform.randomBytes(randomInt(0, 80))),
  ];

  run(isInRooms: boolean): void {
    const actions = isInRooms ? [...this.hallActions, ...this.roomActions] : this.hallActions;
    for (let count = 0; count < ACTIONS; count++) {
      actions[randomInt(0, actions.length - 1)]?.();
      this.gateway.wait(random() < 0.5 ? randomInt(0, 100) : randomInt(0, 8000));
    }
  }

  /** Everything works again, and the player uses the game. */
  calmDown(): void {
    this.isOnline = true;
    this.isAway = false;
    this.gateway.openDelay = () => 10;
    this.gateway.onMessage = (message) => this.serve(message, 1);
    if (this.hall.ferrinManager?.inInterrupt) this.hall.leaveInterrupt();
    for (let count = 0; count < 3; count++) {
      this.gateway.wait(12000);
      this.ask(true);
    }
    this.gateway.wait(20000);
  }
}

it(
  'answers every request once and ends with one link to each side, whatever happens on the way',
  () => {
    linkDefaults.isNeedCrypt = false; // ciphers would take most of the time
    for (let seed = 1; seed <= HISTORIES; seed++) {
      const history = new History(seed);
      const { gateway, hall, rooms } = history;
      history.run(seed % 2 === 0);
      history.calmDown();

      const [hallLink, roomLink] = [hall.ferrinManager, rooms.ferrinManager];
      const isInRoom = roomLink?.isOpen() ?? false;
      expect([seed, hallLink?.isOpen()]).toEqual([seed, history.isLoggedIn]);
      expect([seed, hallLink?.isConnecting(), roomLink?.isConnecting() ?? false]).toEqual([
        seed,
        false,
        false,
      ]);
      expect([seed, gateway.openLinks]).toEqual([seed, Number(history.isLoggedIn) + Number(isInRoom)]);

      const last = [history.isLoggedIn && history.ask(true), isInRoom && history.askRoom()].filter(
        Array.isArray,
      );
      gateway.wait(100);
      expect([seed, ...last]).toEqual([seed, ...last.map(() => [0])]);
      expect([seed, history.answers.wrong(), rooms.answers.wrong()]).toEqual([seed, [], []]);

      history.logout();
      rooms.closeLink();
      gateway.wait(16000); // until the last late answer
      const listeners = eventManager.listenerTable.get(EVENT_ID.EVENT_ID_NOTIFY_NET_STATE_CHANGED)?.size ?? 0;
      // One timer is left: it watches the network.
      const timers = (Reflect.get(gateway.clock, 'timers') as Map<number, unknown>).size;
      expect([seed, gateway.openLinks, listeners, timers]).toEqual([seed, 0, 0, 1]);
    }
  },
  TIMEOUT,
);
