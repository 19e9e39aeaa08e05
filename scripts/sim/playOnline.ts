import { FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { application, random, randomInt, world } from '@/engine';
import { RoomManager } from '@/match/online/RoomManager';
import { endMatch } from '@/match/state/turn';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { TARVO_MSG_NOTIFY_TYPE } from '@/protocol/logic';
import type { GameServers } from '../../tests/gameServers';
import { seed, touch, until, wait } from '../../tests/harness';
import { board, canRoll, choices, dice, game, places, roster, rules } from '../../tests/match/play';
import { isInLobby, leaveEarly, playOn, sitDown, tap } from '../../tests/online/play';
import { leaveOutWindows, sitInTeams, sitWithFriends } from '../../tests/online/rooms';
import type { TablePlayer } from '../../tests/server/TablePlayer';
import { keepLog, note } from './log';
import { Undos } from './Undos';

/** Seconds between two looks at the match. */
const STEP = 0.1;
/** Seconds in which every match must go on. */
const PATIENCE = 90;
/** Seconds of play, on average, between two disturbances. */
const QUIET = 60;
/** Seconds after a disturbance in which the game may have asked for the match again. */
const AFTERMATH = 10;
/** Seconds after which the board must have shown all that the server has told. */
const LAG = 20;
/** Ms by which a word of the player may come late. */
const LATEST = 4000;
/** Seconds between two pictures; some phones are weak. */
const FRAMES = [1 / 60, 0.05, 0.1];

type SitDown = (servers: GameServers) => Promise<TablePlayer[]>;
const withStrangers =
  (scene: number, others: number): SitDown =>
  (servers) =>
    sitDown(servers, scene, others);

const kinds: readonly { kind: string; sit: SitDown }[] = [
  { kind: 'two', sit: withStrangers(1452, 1) },
  { kind: 'four', sit: withStrangers(4452, 3) },
  { kind: 'power of two', sit: withStrangers(28452, 1) },
  { kind: 'power of four', sit: withStrangers(29452, 3) },
  { kind: 'small board', sit: withStrangers(14452, 1) },
  { kind: 'teams', sit: (servers) => sitInTeams(servers, GameTypes.GT_TeamUpOnline) },
  { kind: 'power teams', sit: (servers) => sitInTeams(servers, GameTypes.GT_TeamPropsOnline) },
  { kind: 'friends', sit: (servers) => sitWithFriends(servers, FriendRoom.Classic, 3) },
  { kind: 'power friends', sit: (servers) => sitWithFriends(servers, FriendRoom.Power, 2) },
  { kind: 'friends in teams', sit: (servers) => sitWithFriends(servers, FriendRoom.Classic2V2, 3) },
  { kind: 'power friends in teams', sit: (servers) => sitWithFriends(servers, FriendRoom.Power2V2, 3) },
];

export interface PlayedOnline {
  game: number;
  kind: string;
  seconds: number;
  milliseconds: number;
  disturbances: number;
  /** Rolls that the player has undone. */
  undone: number;
  /** How often the game asked for the whole match though nothing had been disturbed. */
  askedAnew: number;
  faults: string[];
}

type Disturbance = (servers: GameServers, others: TablePlayer[]) => Promise<void>;

const leave = (player: TablePlayer) => player.standUp();

async function pass(seconds: number, others: readonly TablePlayer[]): Promise<void> {
  for (let gone = 0; gone < seconds; gone += STEP) {
    for (const other of others) other.step();
    await wait(STEP);
  }
}

const disturbances: { readonly [name: string]: Disturbance } = {
  /** Now and then another player has had enough. */
  async farewell(_servers, others) {
    others.splice(randomInt(0, 8), 1).forEach(leave);
  },
  async cut({ servers }) {
    servers.game.drop(Number(game.userUin));
  },
  async hidden(_servers, others) {
    application.emit('hide');
    await pass(randomInt(1, 60), others);
    application.emit('show');
  },
  async 'no network'(servers, others) {
    servers.disconnect();
    await pass(randomInt(1, 25), others);
    servers.isOnline = true;
  },
  async 'slow line'({ servers }, others) {
    const { switches } = servers.game.house;
    switches.delay = randomInt(100, 3000);
    for (let step = 0; step < 200; step++) await playOn(others, STEP);
    switches.delay = 0;
  },
  /** He makes up his mind as his time ends, on a line that is slow just then: the server may have played for him. */
  async hesitation({ servers }, others) {
    const { switches } = servers.game.house;
    const isLate = () => servers.game.tableOf(Number(game.userUin))?.live?.secondsLeft() === 0;
    const isSlowToRoll = random() < 0.5;
    for (let gone = 0; gone < 60 && !(isAwaited() && isLate()); gone += STEP) {
      if (!isSlowToRoll && isAwaited() && canRoll() === 0) tap(dice().throwBtn.node);
      await pass(STEP, others);
    }
    await pass(randomInt(0, 15) * STEP, others);
    if (!isAwaited()) return;
    const seat = rules().getCurSeatId();
    const tokens = choices(seat);
    const token = board().getChess(seat, tokens[randomInt(0, tokens.length - 1)] ?? -1);
    switches.delay = randomInt(0, LATEST);
    tap(token?.node ?? dice().throwBtn.node);
    await pass(STEP, others);
    switches.delay = 0;
  },
  async reload({ servers }, others) {
    SceneManager.returnSelectScene();
    await until(isInLobby);
    await pass(randomInt(0, 20), others);
    const isOver = () => !servers.game.lockOf(Number(game.userUin));
    if (isOver()) {
      endMatch(game); // while he was away
      return;
    }
    await until(() => MirvoFacade.getCore().isHallFerrinOpened());
    // After another login the lobby asks him by itself; where it has chosen another stake meanwhile, he is asked as well.
    if (!isAsked()) RoomManager.onEnterOnlineGame(game.gameType, game.playerNum, game.sceneId);
    await until(() => isAsked() || world.sceneName === SceneManager.Game_Scene_Name);
    if (isAsked()) await wait(0.5);
    // Where the match ends on his way back, he is told so.
    if (isAsked() && !isOver()) await touch('Alert/_ConfirmBtn');
    await until(() => isOver() || (game.gameCtrl && board()));
  },
};

/** Whether it is for him to touch the die, or a token. */
const isAwaited = () =>
  !UIManager.getInstance().isShowWindow() &&
  game.CurSeat === 0 &&
  (canRoll() === 0 || choices(rules().getCurSeatId()).length > 0);

/** Whether the line to his table stands, if he has one. */
function isHeard({ servers }: GameServers): boolean {
  const uin = Number(game.userUin);
  const table = servers.game.tableOf(uin);
  return !table || table.people.some(({ profile, session }) => profile.uin === uin && session);
}

/** The items that this player holds, as his game counts them and as the server does. */
function itemsOf({ servers }: GameServers): string {
  const self = roster.GetSelfInfo();
  const { items } = servers.game.tableOf(Number(game.userUin))?.live?.match.seats[game.mySeatId] ?? {};
  return `has ${[2, 3, 4].map((kind) => self?.getItemIdPropsCount(kind))} of ${JSON.stringify(items)}`;
}

/** The lobby asks him whether he goes back to a match. */
const isAsked = () => UIManager.getInstance().GetWindow(windowID.WindowID_Alert)?.node.activeInTree;

/** Where all tokens are, by server seats: as another player was told, and as this one sees them. */
const asToldTo = ([other]: readonly TablePlayer[]) =>
  Array.from({ length: game.playerNum }, (_, seat) => other?.placesOf(seat).join()).join(' ');
const shown = () =>
  Array.from({ length: game.playerNum }, (_, seat) =>
    game.gameCtrl && board() ? places(roster.GetLocalSeatFrom(seat, game.playerNum)).join() : 'no board',
  ).join(' ');

leaveOutWindows();

/** Plays a match against the servers, on a line that fails now and then. */
export async function playOnline(number: number, servers: GameServers): Promise<PlayedOnline> {
  seed(number + 1);
  const start = process.cpuUsage();
  const { kind, sit } = kinds[number % kinds.length] as (typeof kinds)[number];
  const { accounts } = servers.servers;
  accounts.change([Number(game.userUin)], (account) => {
    account.coins = 10_000;
  });
  DataModelManager.getModel('PersonalInfoModel').Bean = 10_000;
  const undos = new Undos(servers);
  const frame = FRAMES[Math.floor(number / kinds.length) % FRAMES.length];
  const faults: string[] = [];
  const played = {
    game: number,
    kind,
    seconds: 0,
    milliseconds: 0,
    disturbances: 0,
    undone: 0,
    askedAnew: 0,
    faults,
  };
  const core = MirvoFacade.getCore();
  await until(() => core.isHallFerrinOpened());
  // A question about the last match, which has ended since.
  if (isAsked()) UIManager.getInstance().HideWindow(windowID.WindowID_Alert);
  const company = await sit(servers);
  /** Those who are still there. */
  const others = [...company];
  for (const other of others) other.usesItems = game.isPropsGame();
  const { queryGameSvrInfo } = core;
  let disturbed = -AFTERMATH;
  core.queryGameSvrInfo = (...args) => {
    if (played.seconds - disturbed > AFTERMATH) played.askedAnew++;
    return queryGameSvrInfo.apply(core, args);
  };
  let quiet = 0;
  let seen = '';
  let last = '';
  let items = '';
  let same = 0;
  while (!game.isFinishGame) {
    undos.step();
    await playOn(others, STEP, frame);
    played.seconds += STEP;
    const known = asToldTo(others);
    const now = shown();
    if (known !== seen) note(`told ${known}`);
    if (now !== last) note(`shows ${now}`);
    if (game.isPropsGame() && itemsOf(servers) !== items) {
      items = itemsOf(servers);
      note(items);
    }
    last = now;
    quiet = known === seen ? quiet + STEP : 0;
    seen = known;
    if (quiet > PATIENCE) {
      faults.push(`nothing happens: ${known}`);
      break;
    }
    if (quiet > 5 && !servers.servers.game.lockOf(Number(game.userUin)) && !game.isFinishGame) {
      // It has ended while he was away: he reads so, or is asked for another one.
      const windows = [windowID.WindowID_Alert, windowID.WindowID_RestartBtn];
      const isTold = windows.some((id) => UIManager.getInstance().GetWindow(id));
      if (!isTold) faults.push('the end was not told');
      break;
    }
    if (roster.TrustState === 1 && played.seconds - disturbed > AFTERMATH) {
      faults.push(`at ${played.seconds.toFixed(0)} s the server has to play for him`);
      break;
    }
    if (now === known) same = played.seconds;
    else if (played.seconds - same > LAG) {
      faults.push(`at ${played.seconds.toFixed(0)} s the board shows ${shown()}, not ${known}`);
      break;
    }
    if (random() < STEP / QUIET) {
      const names = Object.keys(disturbances);
      const name = names[randomInt(0, names.length - 1)] as string;
      played.disturbances++;
      note(`disturbed: ${name}`);
      disturbed = Number.POSITIVE_INFINITY;
      await disturbances[name]?.(servers, others);
      disturbed = same = played.seconds;
      note('undisturbed');
    }
  }
  // Whatever happens to his line, he keeps his seat, and so do the others.
  const { CMD_NOTIFY_PLAYER_EXIT } = TARVO_MSG_NOTIFY_TYPE;
  const isAnyMissed = others.some(({ heard }) => heard.includes(CMD_NOTIFY_PLAYER_EXIT));
  if (isAnyMissed && others.length === company.length) faults.push('somebody has left the match');
  played.undone = undos.count;
  faults.push(...undos.faults());
  if (faults.length > 0) faults.push(`log: ${keepLog(`match-${number}`)}`);
  core.queryGameSvrInfo = queryGameSvrInfo;
  UIManager.getInstance().hideTips();
  await wait(LATEST / 1000);
  // Who leaves without a line is still held by his match, and led back to it next time; friends wait for him as well.
  await until(() => isHeard(servers), PATIENCE);
  await leaveEarly();
  // Who has won first leaves the others at their match: it ends with them.
  others.forEach(leave);
  for (const other of company) other.disconnect();
  faults.push(
    ...servers.errors.splice(0).filter((line) => !line.includes('37601')),
    ...company.flatMap((other) => other.faults),
  );
  const { user, system } = process.cpuUsage(start);
  played.milliseconds = (user + system) / 1000;
  return played;
}
