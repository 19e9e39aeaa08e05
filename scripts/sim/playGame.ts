import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, input, random, randomInt, world } from '@/engine';
import type { OfflineCtrl } from '@/match/ctrl/OfflineCtrl';
import type { PropsOfflineCtrl } from '@/match/power/rules/PropsOfflineCtrl';
import { chooseToken } from '@/match/robot/chooseToken';
import { openSavedGame } from '@/match/save/openSavedGame';
import type { Chess } from '@/match/token/Chess';
import { seed, touch, until, visible, wait } from '../../tests/harness';
import { describeItems } from './Items';
import '@/models';
import { Referee } from './Referee';
import { setupOf } from './setups';

const game = DataModelManager.getModel('GameInfoModel');
const roster = DataModelManager.getModel('PlayerInfoModel');
const rules = () => game.gameCtrl as OfflineCtrl;

/** Seconds between two looks at the match, and of one frame. */
const STEP = 0.1;
const FRAME = 0.05;
/** Seconds without a new roll after which a match has stalled, and seconds that no match lasts. */
const PATIENCE = 30;
const LONGEST = 7200;

/** Seconds of play, on average, after which a match is left and loaded again, and after which somebody is removed. */
const CUT = 1200;
const REMOVAL = 3600;
/** Part of the rolls before which a player looks at his items. */
const ITEM_USE = 0.3;
/** One of so many games is followed by another at the same table. */
const RESTARTED = 3;

export interface Played {
  game: number;
  kind: string;
  level: number;
  /** Of the match, as its players live it. */
  seconds: number;
  /** Of one core, to play it. */
  milliseconds: number;
  rolls: number;
  cuts: number;
  /** The computer had a seat, and took the first place. */
  computerWon?: boolean;
  faults: string[];
}

/** Plays one whole match; the same number gives the same match. */
export async function playGame(number: number): Promise<Played> {
  const { kind, level, match } = setupOf(number);
  seed(number + 1);
  const start = process.cpuUsage();
  game.gameInfo = match;
  roster.InitOfflinePlayerInfo();
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name);
  const { PS_PlayDice } = PlayerStates;
  await until(() => roster.getPlayerState(0) === PS_PlayDice && rules().gamePanel.resetDiceSeatId === 0);
  const played: Played = {
    game: number,
    kind,
    level,
    seconds: 0,
    milliseconds: 0,
    rolls: 0,
    cuts: 0,
    faults: [],
  };
  await playMatch(played);
  if (game.isFinishGame && number % RESTARTED === 0) {
    await restart();
    await playMatch(played);
  }
  const winner = roster.getPlayer(roster.winID[0] ?? -1);
  if (match.playerTypes?.includes(PLAYER_TYPE.PT_ROBOT)) {
    played.computerWon = winner?.playerType === PLAYER_TYPE.PT_ROBOT;
  }
  await leave();
  const { user, system } = process.cpuUsage(start);
  played.milliseconds = (user + system) / 1000;
  return played;
}

/** Plays the running match to its end. */
async function playMatch(played: Played): Promise<void> {
  const referee = new Referee(rules().checkerBoard);
  let quiet = 0;
  while (!game.isFinishGame) {
    const { rolls } = referee;
    await wait(STEP, FRAME);
    played.seconds += STEP;
    if (game.isFinishGame) break;
    referee.watch();
    quiet = rolls === referee.rolls ? quiet + STEP : 0;
    if (quiet > PATIENCE || played.seconds > LONGEST) {
      referee.faults.push(`stalled after roll ${rolls}: ${describe()}`);
      break;
    }
    if (random() < STEP / CUT) {
      played.cuts++;
      await leaveAndLoad(referee);
    } else if (random() < STEP / REMOVAL) removeSomebody();
    else await actAsPerson(referee);
  }
  if (game.isFinishGame) referee.judgeEnd();
  played.rolls += referee.rolls;
  played.faults.push(...referee.faults);
  referee.leave();
}

/** Begins another match at the same table, from the window of the result. */
async function restart(): Promise<void> {
  const button = game.isComputerGame() ? '_deplayBtn' : '_ReplayBtn';
  await until(() => visible().some((path) => path.endsWith(button)));
  // The window grows, and the button moves with it.
  await wait(1, FRAME);
  await touch(button);
}

/** Touches the die, or any token that may be chosen. */
async function actAsPerson(referee: Referee): Promise<void> {
  const lesson = UIManager.getInstance().GetWindow(windowID.WindowID_PropsUsedExplainPanel);
  if (lesson) {
    await touch('PropsUsedExplainPanel/CloseBtn');
    return;
  }
  const { gamePanel, checkerBoard } = rules();
  const { node, throwBtn } = gamePanel.diceCom;
  if (node.activeInTree && throwBtn.interactable) {
    if (!(await useItem())) await touch(throwBtn.node);
    return;
  }
  const choices =
    checkerBoard.playerChess?.playerChess.flat().filter(({ button }) => button.interactable) ?? [];
  if (choices.length === 0) return;
  referee.judgeChoice(choices);
  const isAmongPersons = roster.players().every(({ playerType }) => playerType === PLAYER_TYPE.PT_NORMAL);
  const atRandom = choices[randomInt(0, choices.length - 1)] as Chess;
  await choose(isAmongPersons ? atRandom : asComputer(choices));
}

/** Uses one of the player's items now and then, from his bar; tells whether he did. */
async function useItem(): Promise<boolean> {
  if (!game.isPropsGame() || random() > ITEM_USE) return false;
  const bars = (rules() as PropsOfflineCtrl).propsCom?.propsItemInfoList;
  const slot = bars?.[game.CurSeat]?.findDeep(`_Item${randomInt(0, 2)}`);
  if (!slot?.activeInTree) return false;
  await touch(slot);
  await wait(STEP, FRAME);
  const faces = UIManager.getInstance().GetWindow(windowID.WindowID_SelectDicePanel)?.node;
  if (!faces) return true;
  await until(() => faces.findDeep('Dice0')?.activeInTree);
  const choose = (face: number) => touch(faces.findDeep(`Dice${face - 1}`) as GameNode);
  await choose(randomInt(1, 6));
  // A third six in a row is refused, and another roll chosen.
  if (UIManager.getInstance().GetWindow(windowID.WindowID_SelectDicePanel)) await choose(randomInt(1, 5));
  return true;
}

/** Against the computer both sides think alike, so that only the dice tell the levels apart. */
function asComputer(choices: Chess[]): Chess {
  const inBase = choices.find((chess) => chess.CurrentStatus === Status.Inactive);
  const steps = game.DiceCount[game.CurSeat] ?? 0;
  return (inBase ?? chooseToken(rules().checkerBoard, game.CurSeat, steps)) as Chess;
}

/** Touches a token in its middle; the match must understand which one is meant. */
async function choose(chess: Chess): Promise<void> {
  const { node, SelfIndex } = chess;
  const { x, y } = node.middle;
  const heard: number[] = [];
  MessageCenter.addListen(heard, ({ chessIndex }) => heard.push(chessIndex), MessageIDS.MsgID_MoveChess);
  input.down(1, x, y);
  input.up(1, x, y);
  MessageCenter.delListen(heard);
  if (heard.join() !== String(SelfIndex)) throw new Error(`A touch on token ${SelfIndex} chose "${heard}"`);
}

async function leave(): Promise<void> {
  roster.ExitGame();
  await until(() => world.sceneName !== SceneManager.Game_Scene_Name && !world.changing);
}

/** Saves the match where it stands, and goes on with it from the text that was stored. */
async function leaveAndLoad(referee: Referee): Promise<void> {
  const former = game.gameCtrl;
  referee.pause();
  const turn = game.CurSeat;
  // After a roll that moves nothing the next turn begins as soon as the match is back, and ends a shield.
  const itemsAt = (seat: number) => describeItems(rules().checkerBoard, seat === turn ? undefined : seat);
  const before = new Map(roster.players().map(({ seatId }) => [seatId, itemsAt(seatId)]));
  // A token on its way may find an item as soon as the match is back; a turn that has not been told yet ends a shield.
  const isSettled =
    roster.getPlayerState(game.CurSeat) !== PlayerStates.PS_MoveChess && MessageCenter.getCacheCount() === 0;
  const text = JSON.stringify(rules().getSaveData());
  await leave();
  let [items, restored]: (string | undefined)[] = [];
  openSavedGame(JSON.parse(text), () => {
    items = before.get(game.CurSeat);
    restored = itemsAt(game.CurSeat);
  });
  while (game.gameCtrl === former || !rules()?.checkerBoard?.mapPoint) await wait(FRAME, FRAME);
  referee.moveTo(rules().checkerBoard);
  await until(() => game.playState === 2);
  if (restored !== items && isSettled) referee.faults.push(`the items were ${items}, and are ${restored}`);
}

/** As the window for it allows: of more than two players, in a match without teams and on one device. */
function removeSomebody(): void {
  const playing = roster.players().filter(({ playerState }) => {
    return playerState !== PlayerStates.PS_Win && playerState !== PlayerStates.PS_Leave;
  });
  if (playing.length < 3 || game.isTeamUp() || !game.isOfflineGame()) return;
  const persons = playing.filter(({ playerType }) => playerType === PLAYER_TYPE.PT_NORMAL);
  const removable = persons.length > 2 ? playing : playing.filter((player) => !persons.includes(player));
  const player = removable[randomInt(0, removable.length - 1)];
  if (!player) return;
  MessageCenter.sendMessage(MessageIDS.MsgID_OnOtherExit, {
    localseatID: player.seatId,
    isFinishedGame: false,
  });
}

function describe(): string {
  const seats = roster
    .players()
    .map(({ seatId, playerState }) => `${seatId} in ${PlayerStates[playerState]}`);
  return `seat ${game.CurSeat} on turn with ${game.DiceCount[game.CurSeat]}, ${seats.join(', ')}, ${MessageCenter.getCacheCount()} messages wait`;
}
