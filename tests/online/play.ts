import { GameTypes, Status } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, input, random, randomInt, world } from '@/engine';
import type { PropsOnlineCtrl } from '@/match/online/PropsOnlineCtrl';
import { RoomCfgModel } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import type { PropsItemInfo } from '@/match/power/view/PropsItemInfo';
import type { SelectDicePanel } from '@/match/power/windows/SelectDicePanel';
import type { GameOverPanel } from '@/match/result/GameOverPanel';
import type { Chess } from '@/match/token/Chess';
import { LoginChannel, LoginType } from '@/mirvo/const/account';
import { MirvoFacade, setUpCore } from '@/mirvo/MirvoFacade';
import { GameServers } from '../gameServers';
import { startGame, touch, until, wait } from '../harness';
import { board, canRoll, choices, dice, game, places, roster, rules } from '../match/play';
import { TablePlayer } from '../server/TablePlayer';

const GAME = 452;

/** Everybody has played only once. */
let strangers = 0;

/** The game with its servers, and a player who is logged in. */
export async function startOnline(): Promise<GameServers> {
  const servers = new GameServers();
  await import('@/game');
  setUpCore((core) => core.initialize(GAME, { customBootArgs: { eLoginChannel: LoginChannel.ovra } }));
  await startGame();
  const core = MirvoFacade.getCore();
  core.reloadQvConfigFiles();
  const body = JSON.stringify({ kind: 'guest', device: 'phone' });
  const loginInfo = JSON.parse(servers.ask({ url: '/host/login', method: 'POST', body }).text ?? '');
  let result: number | undefined;
  core.loginGame(
    LoginType.ovra,
    (ret) => {
      result = ret;
    },
    { loginInfo },
  );
  await until(() => result !== undefined);
  if (result !== 0) throw new Error(`no login: ${result}`);
  game.loginRes = 0;
  game.userUin = core.playerInfo.uin;
  beOldFriends(servers);
  DataModelManager.getModel('PersonalInfoModel').Bean = coinsOf(servers);
  return servers;
}

/** The player has known the game for weeks and was here today: no window welcomes him. */
function beOldFriends({ servers }: GameServers): void {
  const { accounts, calendar } = servers;
  accounts.change([Number(game.userUin)], (account) => {
    Object.assign(account, {
      created: calendar.startOfDay(calendar.today - 30),
      signStart: calendar.today,
      signed: 1,
    });
  });
}

/** The player can pay many stakes. */
export function beRich({ servers }: GameServers): void {
  const coins = 10_000;
  servers.accounts.change([Number(game.userUin)], (account) => {
    account.coins = coins;
  });
  DataModelManager.getModel('PersonalInfoModel').Bean = coins;
}

export const coinsOf = ({ servers }: GameServers, uin = game.userUin): number =>
  servers.accounts.get(Number(uin))?.coins ?? 0;

/** Sits down at a table of a stake, where `others` come too; returns when the match has begun. */
export async function sitDown(servers: GameServers, scene: number, others: number): Promise<TablePlayer[]> {
  const players = Array.from(
    { length: others },
    () => new TablePlayer(servers.servers, `stranger ${++strangers}`, random),
  );
  const type = RoomCfgModel.getRoomData(scene)?.GameType ?? GameTypes.GT_Online;
  RoomManager.onEnterOnlineGame(type, others + 1, scene);
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  for (const player of players) player.enter(scene).sitDown();
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
  return players;
}

/** Only one token of a seat is still on its way. */
export const lastToken = () => [56, 56, 56, 40];

/** Takes a match that has just begun close to its end. `tokensOf` says where the tokens of a server seat are then. */
export async function nearTheEnd(
  { servers }: GameServers,
  players: readonly TablePlayer[],
  tokensOf: (seat: number) => number[],
): Promise<void> {
  const uin = Number(game.userUin);
  const live = servers.game.tableOf(uin)?.live;
  await until(() => live?.hasStarted);
  for (const [seat, hand] of live?.match.seats.entries() ?? [])
    if (hand.state === 'plays') hand.tokens = tokensOf(seat);
  servers.game.drop(uin);
  for (const player of players) player.restore();
  await until(() => String(places(0)) === String(tokensOf(game.mySeatId)));
}

/** A touch as a player does it, whatever lies there: of tokens on one square the match knows which one is meant. */
export function tap({ middle: { x, y } }: GameNode): void {
  input.down(1, x, y);
  input.up(1, x, y);
}

/** Whether a window lies over the board. */
const isCovered = () => UIManager.getInstance().isShowWindow() || UIManager.getInstance().isShowLoaing();

/** Does what a player can do now, and lets the others do the same. */
export async function playOn(players: readonly TablePlayer[], seconds = 0.1, frame?: number): Promise<void> {
  for (const player of players) player.step();
  roster.cancelTrust();
  if (!isCovered()) {
    const seat = rules().getCurSeatId();
    const [token] = game.CurSeat === 0 ? choices(seat) : [];
    if (canRoll() === 0) tap(nextItem() ?? dice().throwBtn.node);
    else if (token !== undefined) tap((board().getChess(seat, token) as Chess).node);
  } else {
    // A chosen roll: the highest that is not refused.
    const choice = UIManager.getInstance().GetWindow(windowID.WindowID_SelectDicePanel);
    const face = (choice as SelectDicePanel | null)?.faces.findLast(({ opacity }) => opacity === 255);
    if (face) tap(face);
    // Why an item is of no use now; a hasty touch there leads to the shop.
    UIManager.getInstance().HideWindow(windowID.WindowID_PropsUsedExplainPanel);
    UIManager.getInstance().HideWindow(windowID.WindowID_MysteryShopPanel);
  }
  await wait(seconds, frame);
}

/** The slot of an item that would help now; the player uses every second one. */
function nextItem(): GameNode | undefined {
  const [bar] = (rules() as Partial<PropsOnlineCtrl>).propsCom?.propsItemInfoList ?? [];
  const slots = bar?.getComponent<PropsItemInfo>('PropsItemInfo')?.slots ?? [];
  const isOut = board().CurStatusCount(Status.Active, rules().getCurSeatId()) > 0;
  const usable = slots.find(({ usable, pulse }) => usable > 0 && pulse.node.activeInTree);
  return isOut && randomInt(0, 1) === 1 ? usable?.button.node : undefined;
}

export const result = () =>
  UIManager.getInstance().GetWindow(windowID.WindowID_GameOver) as GameOverPanel | undefined;

export const isInLobby = () => world.sceneName === SceneManager.getSelectScene() && !world.changing;

/** The window in which the match was set up may open by itself there, and choose a stake. */
async function lobby(): Promise<void> {
  await until(isInLobby);
  await wait(1);
}

/** Touches a button of the result. A new level may lie over it. */
export async function touchResult(button: 'quitBtn' | 'deplayBtn'): Promise<void> {
  await until(result);
  UIManager.getInstance().HideWindow(windowID.WindowID_LevelUpPanel);
  await touch((result() as GameOverPanel)[button]);
}

/** Goes from the result back to the lobby. */
export async function leave(): Promise<void> {
  await touchResult('quitBtn');
  await lobby();
}

/** Gives a running match up. */
export async function leaveEarly(): Promise<void> {
  roster.ExitGame();
  await lobby();
}
