/*
 * Follows windows through `UIManager` and `PopupsController`: loading, showing, hiding, the back
 * key, the draw order, popups in line and scene changes. Small sample windows stand behind real
 * window ids and write each step to a shared log, which the tests compare line by line. Both
 * controllers are singletons, so every test starts with a scene change, an empty popup line and a
 * fresh log. The last test holds back two prefabs and moves the clock by hand, so it has to stay
 * at the end.
 */
import { beforeEach, expect, test } from 'vitest';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { SceneManager } from '@/core/scene/SceneManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { Button, type GameNode, input, instantiate, type Prefab, world } from '@/engine';
import { PopupFrame } from '@/ui';
import { find, openScene, time, touch, until, wait } from '../harness';
import { addAssets } from '../ownAssets';
import '@/models';

const {
  WindowID_Setting: A,
  WindowID_FeedDackPanel: B,
  WindowID_AboutPanel: C,
  WindowID_ReceiveAward,
} = windowID;

/** What the windows were told, as in "2 show x". */
let log: string[] = [];

/**
 * The base methods run first and the log line follows, so a line says that the step was carried
 * out. The log names windows by id: 2 is A, 104 is B and 24 is C.
 */
abstract class Sample extends UIBaseWindow {
  abstract readonly id: WindowId;
  excluded: WindowId[] = [];

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    // The list is set when the window is made, from the `excluded` property given in the prefab.
    this.mutualList = this.excluded;
    log.push(`${this.id} init`);
  }
  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    log.push(`${this.id} show ${args}`);
    // Closes the window from inside its own showing, the hardest moment for the manager's lists.
    if (args === 'close at once') manager.HideWindow(this.id);
  }
  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    log.push(`${this.id} hide`);
  }
}
class SampleA extends Sample {
  readonly id = A;
}
class SampleB extends Sample {
  readonly id = B;
}
class SampleC extends Sample {
  readonly id = C;
}
class SampleAward extends Sample {
  readonly id = WindowID_ReceiveAward;
}

const frame = <PopupFrame height={300} close />;
const arrivals: ((prefab: Prefab) => void)[] = [];
/**
 * Gives a prefab that does not arrive until its resolver in `arrivals` is called. Both calls below
 * run while the table is built, so the resolvers stand in its order: ranking first, notice second.
 */
const slow = () => new Promise<Prefab>((done) => arrivals.push(done));
/**
 * Keyed by prefab path. An `undefined` entry stands for a prefab that cannot be opened.
 */
const prefabs: Record<string, Prefab | Promise<Prefab> | undefined> = {
  'prefabs/SetPanel': (
    <node name="A">
      <SampleA />
      {frame}
    </node>
  ),
  'prefabs/FeedDackPanel': (
    <node name="B">
      <SampleB excluded={[A, C]} />
      {frame}
    </node>
  ),
  'prefabs/AboutPanel': (
    <node name="C">
      <SampleC />
      {frame}
    </node>
  ),
  'prefabs/ReceiveAwardPanel': (
    <node name="Award">
      <SampleAward />
    </node>
  ),
  'prefabs/Region/NewRegionPanel': undefined,
  'prefabs/Ranking/RankListPanel': slow(),
  'prefabs/NoticePanel': slow(),
};

addAssets(prefabs);

const manager = UIManager.getInstance();
/** As `ShowWindow`, with texts for arguments. */
const show = manager.ShowWindow.bind(manager) as (
  id: WindowId,
  args?: unknown,
  parent?: GameNode | null,
  callback?: (window: GameNode) => void,
  isBackHide?: boolean,
  failed?: () => void,
) => void;
const popups = PopupsController.getInstance();

/** Changes the scene as the game does. */
async function changeScene(name: string): Promise<void> {
  let arrived = false;
  SceneManager.loadSceneResource(name, () => {
    arrived = true;
  });
  // The scene is entered some time after the request, so the callback has to be awaited before a
  // test may go on.
  await until(() => arrived);
}

beforeEach(async () => {
  if (!world.scene) await openScene('LoginApp');
  // The windows of the test before go with their scene. The log is emptied last, so nothing that
  // this change writes gets into the next test.
  await changeScene('Empty');
  popups.clear();
  log = [];
});

test('a window that is still on its way when its scene ends can be opened in the next one', async () => {
  show(B, 'old scene');
  SceneManager.loadSceneResource('LoginApp');
  // Asked for after the scene change has begun, this window belongs to the new scene and opens
  // there, while 'old scene', asked for before, is dropped.
  MessageCenter.sendMessage(MessageIDS.MsgID_ShowWindow, [C, 'by message' as never]);
  await until(() => world.sceneName === 'LoginApp');
  await wait(0.1);
  show(B, 'new scene');
  await wait(0.1);
  expect(log.filter((line) => line.includes('show'))).toEqual(['24 show by message', '104 show new scene']);
  expect(manager.GetWindow(B)?.node.activeInTree).toBe(true);
});

test('a window is made for its first request, kept while hidden, and made anew once cleared', async () => {
  const shown: string[] = [];
  for (const args of ['first', 'second']) {
    // The second request comes while the window is loading for the first. It is dropped together
    // with its callback, so `shown` has one entry.
    show(A, args, null, (node) => shown.push(`${args} ${node.name}`));
  }
  await wait(0.1);
  const node = manager.GetWindow(A)?.node;
  show(A, 'while shown');
  manager.HideWindow(A);
  // A hidden window is not handed out by `GetWindow`, though its node lives on and is used for the
  // next showing.
  expect([manager.GetWindow(A), node?.active]).toEqual([null, false]);
  show(A, 'again');
  expect(manager.GetWindow(A)?.node).toBe(node);
  manager.ClearWindow(A);
  // The prefab is loaded by now, so the window is made and shown within this call and the log can
  // be read without a wait.
  show(A, 'anew');
  expect(shown).toEqual(['first A']);
  expect(log).toEqual(['2 init', '2 show first', '2 hide', '2 show again', '2 init', '2 show anew']);
  expect([node?.isValid, manager.showWindowsIds]).toEqual([false, [A]]);
});

test('the back key closes the windows from the top, except those that want an answer or have closed', async () => {
  show(A);
  show(C, 'no back key', null, undefined, false);
  show(WindowID_ReceiveAward);
  await wait(0.1);
  manager.HideWindow(C);
  // Opening and closing in one step must leave no entry behind, or the back key would be spent on
  // a window that is gone.
  show(C, 'close at once');
  // Opened without the flag this time, so the back key may close it: the refusal belongs to one
  // opening, not to the window.
  show(C);
  expect(manager.showWindowsIds).toEqual([A, C]);
  manager.hideNowWindow();
  manager.hideNowWindow();
  // The award is still open, but neither the back key nor `isShowWindow` takes account of it.
  expect([manager.isShowWindow(), manager.getCurWindow(WindowID_ReceiveAward)]).toEqual([false, true]);
});

test('the back key leaves what lies in front and nothing behind it; a question lies in front of all', async () => {
  const inFront = (node: GameNode) => {
    node.zIndex = 12;
  };
  manager.ask({ mainText: 'Leave?' });
  show(A, 'in front', null, inFront);
  show(C);
  await wait(0.1);
  // The alert was asked for first and still lies on top, and A with its `zIndex` of 12 lies over
  // the later C.
  expect(world.canvas?.drawOrder.map(({ name }) => name)).toEqual(['C', 'A', 'Alert']);
  const open = () => [A, C, windowID.WindowID_Alert].map((id) => manager.getCurWindow(id));
  // While the question is open, going back returns true and closes none of the three.
  expect([manager.goBack(), ...open()]).toEqual([true, true, true, true]);
  manager.HideWindow(windowID.WindowID_Alert);
  // A is closed and C stays: what lies in front counts, not what was opened last.
  expect([manager.goBack(), ...open()]).toEqual([true, false, true, false]);
  show(A, 'no back key', null, inFront, false);
  // A now refuses the back key. The call returns false and does not reach past it to C.
  expect([manager.goBack(), ...open()]).toEqual([false, true, true, false]);
});

test('a touch that was meant for what lies behind does nothing to a window that opens by itself', async () => {
  popups.addShowPopup({ windowId: A });
  await until(() => manager.GetWindow(A)?.node.activeInTree);
  // Taps the close button and returns whether the window is still open.
  const tap = () => {
    const { x, y } = find('A/btn_Close').middle;
    input.down(1, x, y);
    input.up(1, x, y);
    return manager.getCurWindow(A);
  };
  // The window ignores touches for its first moments: a tap after 0.4 s is lost, one after 0.6 s
  // closes it.
  await wait(0.4);
  expect(tap()).toBe(true);
  await wait(0.2);
  expect(tap()).toBe(false);
});

test('a window hides those on screen that it excludes, and comes before all of its draw order', async () => {
  for (const id of [A, C]) show(id);
  await wait(0.1);
  manager.HideWindow(C);
  log = [];
  show(B);
  await wait(0.1);
  // C is excluded too, but was already hidden and is not hidden twice. A goes after B has been
  // made and before it is shown.
  expect(log).toEqual(['104 init', '2 hide', '104 show undefined']);
  expect(manager.showWindowsIds).toEqual([B]);
  // Exclusion works one way: A names nobody, so B stays open behind it.
  show(A);
  expect(world.canvas?.drawOrder.at(-1)?.name).toBe('A');
  await touch('A/btn_Close');
  expect([manager.GetWindow(A), manager.GetWindow(B)?.node.active]).toEqual([null, true]);
});

test('a window whose prefab is faulty locks nothing', async () => {
  let failed = 0;
  const ask = () => show(windowID.WindowID_RegionPanel, 1, null, undefined, true, () => failed++);
  ask();
  await wait(0.1);
  // Would not fail a second time if the id were still marked as loading after the first attempt.
  ask();
  await wait(0.1);
  expect(failed).toBe(2);
  expect([manager.isShowLoaing(), manager.isShowWindow()]).toEqual([false, false]);
});

test('popups come one at a time, whatever becomes of the one before', async () => {
  // Four popups in line: A closes itself while opening, the second cannot be made, so B is the
  // first to stay.
  popups.addShowPopup({ windowId: A, arg: 'close at once' as never });
  popups.addShowPopup({ windowId: windowID.WindowID_RegionPanel });
  popups.addShowPopup({ windowId: B, arg: 'gift' as never });
  popups.addShowPopup({ windowId: C, arg: 'notice' as never });
  await wait(0.2);
  expect(log.at(-1)).toBe('104 show gift');
  // The scene takes B along without a call to hide it, and the line still has to move on to C.
  await changeScene('Empty');
  await wait(0.2);
  expect([log.at(-1), manager.GetWindow(B)]).toEqual(['24 show notice', null]);
  // B remains known to the line although its window is gone, until C, the last popup, is closed.
  expect(popups.isExistWindow(B)).toBe(true);
  manager.HideWindow(C);
  expect(popups.isExistWindow(B)).toBe(false);
  popups.addShowPopup({ windowId: A, arg: 'later' as never });
  expect(log.at(-1)).toBe('2 show later');
});

test('a window that the player opens and closes himself moves no popup on', async () => {
  popups.addShowPopup({ windowId: A });
  popups.addShowPopup({ windowId: B });
  show(C);
  await wait(0.1);
  // C came from `show` and not from the line, so closing it must not bring up B while A is open.
  manager.HideWindow(C);
  await wait(0.1);
  expect([manager.getCurWindow(A), manager.getCurWindow(B)]).toEqual([true, false]);
  manager.HideWindow(A);
  await wait(0.1);
  expect(manager.getCurWindow(B)).toBe(true);
});

test('nothing behind a window can be touched', async () => {
  show(A);
  await wait(0.5);
  const taker = input.down(1, 5, 5);
  input.up(1, 5, 5);
  expect(taker?.name).toBe('Cover');
});

test('what one finger opens takes the touch of another one back', async () => {
  for (const [id, x] of [
    [A, -100],
    [C, 100],
  ] as const) {
    const button = instantiate(
      <node width={80} height={80} x={x}>
        <Button />
      </node>,
    );
    world.canvas?.addChild(button);
    button.on('click', () => show(id));
    // The window id doubles as the finger's number, so two fingers rest on two buttons at the same
    // time.
    input.down(id, button.middle.x, button.middle.y);
  }
  for (const [id, x] of [
    [A, 260],
    [C, 460],
  ] as const) {
    // Lifting the first finger opens A, which cancels the other finger's touch; lifting that one
    // then clicks nothing.
    input.up(id, x, 640);
    await wait(0.1);
  }
  expect([manager.getCurWindow(A), manager.getCurWindow(C)]).toEqual([true, false]);
});

// The last test: it steps the time itself, because the harness would wait for what loads.
test('a slow window keeps touches off for 6 s, with a spinner after 4; it opens late, unless the player has moved on', async () => {
  // Moves clock and frames on in steps of 50 ms, then returns who takes a touch and whether the
  // spinner is visible.
  const pass = async (seconds: number) => {
    for (let left = seconds; left > 0; left -= 0.05) {
      time.advance(50);
      world.frame(0.05);
    }
    // Lets promises that are due settle before the result is read.
    await new Promise((resolve) => setImmediate(resolve));
    const taker = input.down(1, 5, 5)?.name;
    input.cancel(1);
    return [taker, manager.isShowLoaing() && find('LoadAnimation').activeInTree];
  };
  manager.request({ id: windowID.WindowID_RankPanel, isPassing: true });
  show(windowID.WindowID_NoticePanel);
  expect(await pass(3.8)).toEqual(['Mask', false]);
  expect(await pass(0.4)).toEqual(['Mask', true]);
  expect(await pass(2)).toEqual([undefined, false]);
  // Gives up the ranking, which was requested as passing. The notice was not, so it may still open
  // late.
  manager.moveOn();
  for (const arrive of arrivals) {
    arrive(
      <node name="Late">
        <SampleC />
      </node>,
    );
    await pass(0.1);
  }
  // Both prefabs have arrived, yet only the notice has become a window, listed under the id that
  // was asked for and not under the sample's own.
  expect(manager.currentWindows.keys()).toEqual([windowID.WindowID_NoticePanel]);
});
