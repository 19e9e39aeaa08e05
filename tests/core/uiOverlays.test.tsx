/*
 * Drives the overlays of `UIManager` through a running scene: the loading cover, toasts, alerts,
 * bubbles and the switch. Each test asks the manager for something, lets time pass with `wait`,
 * and then reads what is drawn and what would take a touch. The manager is a singleton that
 * outlives the tests, so it is emptied and a blank scene opened before each of them. Many waits
 * lie just before and just after a limit, so a changed duration in the interface needs changed
 * numbers here.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import type { AlertOptions } from '@/core/ui/Alert';
import { AutoTips, type AutoTipsOptions } from '@/core/ui/AutoTips';
import type { LoadingOptions } from '@/core/ui/Loading';
import { moderator } from '@/core/ui/moderator';
import { ToSee } from '@/core/ui/ToSee';
import { tell } from '@/core/ui/tell';
import { UIManager } from '@/core/ui/UIManager';
import { UIToggle } from '@/core/ui/UIToggle';
import { Button, boxOf, GameNode, input, instantiate, Label, overlap, resources, world } from '@/engine';
import { selectTable } from '@/text';
import { find, openScene, textAt, touch, wait } from '../harness';
import { addAssets } from '../ownAssets';
import '@/models';

addAssets();

const manager = UIManager.getInstance();
const isShown = (path: string) => find(path).activeInTree;

/** What takes a touch near the window's corner. */
function takerOfTouch(): string | undefined {
  const taker = input.down(1, 10, 10);
  // Cancelling ends the probe without a tap, so it presses nothing and finger 1 is free for the
  // next one.
  input.cancel(1);
  return taker?.name;
}

beforeAll(async () => {
  selectTable('English');
  await openScene('LoginApp'); // it holds what ticks the timers
});

beforeEach(async () => {
  // The force flag is needed, as an overlay shown with `canClose: false` stays up on a plain
  // `hideLoading`.
  manager.hideLoading(true);
  manager.ClearAllWindow();
  await openScene('Empty');
});

// The loading overlay

/** The cover's opacity as drawn, or why there is none. */
function loadingState(): number | 'gone' | 'waiting' {
  // 'waiting' is the time in which the overlay is already up but its animation is not yet shown.
  if (!manager.isShowLoaing()) return 'gone';
  return isShown('LoadAnimation') ? find('Loading/Mask').opacity : 'waiting';
}

// Times count from the moment of showing. By default the cover is drawn after 4 s and goes after
// 6, or after 60 if the third column is true. A `CountDownTime` of 10 ends after 9 s, because the
// count starts one below it.
test.each<[string, LoadingOptions, boolean, [number, ReturnType<typeof loadingState>][]]>([
  [
    'unless told',
    {},
    false,
    [
      [3.9, 'waiting'],
      [4.1, 178],
      [5.9, 178],
      [6.1, 'gone'],
    ],
  ],
  [
    'a long one',
    {},
    true,
    [
      [59, 178],
      [61, 'gone'],
    ],
  ],
  ['at once', { showDelay: 0, maskOpacity: 90 }, false, [[0.1, 90]]],
  ['without an end', { closeTime: -1 }, false, [[90, 'waiting']]],
  [
    'counting',
    { showDelay: 0, canClose: false, CountDownTime: 10 },
    false,
    [
      [8.9, 178],
      [9.1, 'gone'],
    ],
  ],
])('the loading overlay is drawn and closes in its time: %s', async (_name, options, long, states) => {
  manager.showLoading(options, long);
  // A request made while an overlay is up is dropped whole: neither its text nor its missing delay
  // may show up below.
  manager.showLoading({ text: 'too late', showDelay: 0 });
  await wait(0.05);
  // Touches are held off from the start, also while nothing is drawn yet.
  expect(takerOfTouch()).toBe('Mask');
  let gone = 0.05;
  for (const [time, state] of states) {
    // The times in the table are absolute, so only the rest is waited for: 3.85 s for the first
    // 3.9, then 0.2 s up to 4.1.
    await wait(time - gone, 0.05);
    gone = time;
    expect(loadingState()).toBe(state);
  }
  expect(textAt('Loading/Content')).toBe('Loading');
});

test('the matching counts down, is closed by force only, and calls back at its end', async () => {
  let ended = 0;
  const options = { showDelay: 0, CountDownTime: 4, canClose: false, timeCallBack: () => ended++ };
  const match = () => manager.showLoading(options);
  match();
  await wait(1.1);
  // The count began at 3, one below `CountDownTime`, and one second has passed.
  expect(textAt('Loading/Time')).toBe('2');
  manager.hideLoading();
  expect(manager.isShowLoaing()).toBe(true);
  manager.hideLoading(true);
  // These 5 s outlast the countdown, so a timer left running by the forced close would raise
  // `ended`.
  await wait(5);
  expect([manager.isShowLoaing(), ended]).toEqual([false, 0]);
  match();
  await wait(5);
  expect([manager.isShowLoaing(), ended]).toEqual([false, 1]);
});

test('a window that is opened during a search lies in front of its sign, and behind an overlay with a cover', async () => {
  // Tells whether the alert lies over the loading node. Both are closed again before it returns,
  // so the second call starts without leftovers.
  const askDuring = async (options: LoadingOptions) => {
    manager.showLoading({ ...options, canClose: false });
    manager.ask({ mainText: 'Leave?' });
    await wait(0.1);
    const isInFront = manager.isCovered(find('Loading'));
    manager.HideWindow(windowID.WindowID_Alert);
    manager.hideLoading(true);
    return isInFront;
  };
  expect(await askDuring({ showMidleback: true })).toBe(true);
  expect(await askDuring({})).toBe(false);
});

test('an overlay that its scene has taken along does not keep the next scene from raising one', async () => {
  manager.showLoading({ closeTime: 60 });
  await wait(0.1);
  await openScene('Empty');
  // Were the first overlay still counted as shown, this request would be dropped like any second
  // one, and nothing would be drawn, as the first still had its delay ahead.
  manager.showLoading({ showDelay: 0 });
  await wait(0.1);
  expect(loadingState()).toBe(178);
});

// The toast

test('a toast goes after 3 seconds; another one takes its place and its time', async () => {
  manager.showTips({ hintText: 'one' });
  await wait(2);
  manager.showTips({ hintText: 'two' });
  await wait(2);
  // 4 s after the first toast its own time is over, so it is the second one's 3 s that keep the
  // node shown. A plain toast lets touches through, hence no taker.
  expect([textAt('ShowBgText'), isShown('TipsManage'), takerOfTouch()]).toEqual(['two', true, undefined]);
  await wait(1.1);
  expect(isShown('TipsManage')).toBe(false);
});

test('the seconds of a lost connection go on below other toasts, and end with one call', async () => {
  let ended = 0;
  const loseConnection = () =>
    manager.showTips({
      hintText: 'Reconnecting',
      isNetworkBg: true,
      closeTime: 5,
      closeCallback: () => ended++,
    });
  manager.showTips({ hintText: 'before' });
  loseConnection();
  await wait(0.1);
  expect([textAt('ShowBgText'), takerOfTouch()]).toEqual(['Reconnecting(5s)', 'Mask']);
  await wait(2.1);
  // This toast covers the lost connection for 1 s while the seconds below it run on.
  manager.showTips({ hintText: 'hello', closeTime: 1 });
  expect(textAt('ShowBgText')).toBe('hello');
  await wait(2);
  // About 4.2 s of the 5 have passed, so the count reads 1 and not the 3 at which it was covered.
  // The mask that blocks touches is back with it.
  expect([textAt('ShowBgText'), takerOfTouch()]).toEqual(['Reconnecting(1s)', 'Mask']);
  await wait(3);
  expect([isShown('TipsManage'), ended]).toEqual([false, 1]);
  loseConnection();
  // Hiding by hand drops the callback too; the 6 s below would be enough for it to run.
  manager.hideTips();
  await wait(6);
  expect(ended).toBe(1);
});

// Alerts

async function alert(options: AlertOptions): Promise<void> {
  // A request for a window that is already shown is dropped, so the open alert has to go before
  // new options can take effect.
  manager.HideWindow(windowID.WindowID_Alert);
  manager.ShowWindow(windowID.WindowID_Alert, options);
  await wait(0.5);
}

// A caption for confirm or cancel overrules `singleText`, and a button without a caption of its
// own says 'Yes'. Values that are no strings count as not given.
test.each<[AlertOptions, string[]]>([
  [{ mainText: 'Hi' }, ['Yes']],
  [{ singleText: 'OK', confirmText: 'Stay', cancelText: 'Leave' }, ['Leave', 'Stay']],
  [{ singleText: 'OK' }, ['OK']],
  [{ cancelText: 'Leave' }, ['Leave', 'Yes']],
  [{ singleText: 5 as never, mainText: null as never }, ['Yes']],
])('an alert of %j has the buttons %j', async (options, captions) => {
  await alert(options);
  // The names are listed in a fixed order, so captions come as single, cancel, confirm, whatever
  // the order of the options.
  const shown = ['_SingleBtn', '_CancelBtn', '_ConfirmBtn'].filter(isShown);
  expect(shown.map((name) => textAt(`${name}Label`))).toEqual(captions);
});

test('a button closes its alert before it acts, so that it may ask again', async () => {
  const done: string[] = [];
  const ask = (text: string, then: () => void) =>
    manager.alertTips({ text, is_double: true, confirom_cb: then, cancel_cb: () => done.push('no') });
  // The callback of the first alert opens the second in the same window. If closing came after the
  // callback, it would take the new question away with it.
  ask('Leave?', () => ask('Really?', () => done.push('yes')));
  await wait(0.5);
  await touch('_ConfirmBtn');
  expect(textAt('_MessageLab')).toBe('Really?');
  await touch('_CancelBtn');
  expect([done, manager.GetWindow(windowID.WindowID_Alert)]).toEqual([['no'], null]);
});

test('what must be told takes the place of any other message, which comes back', async () => {
  const done: string[] = [];
  const note = (text: string) => () => done.push(text);
  // Waits for the message, notes its text and answers it with the single button, or with confirm
  // where there are two.
  const read = async () => {
    await wait(0.5);
    const text = textAt('_MessageLab');
    await touch(isShown('_SingleBtn') ? '_SingleBtn' : '_ConfirmBtn');
    return text;
  };
  // The first is still on its way when the second comes.
  manager.alertTips({ text: 'Leave?', is_double: true, confirom_cb: note('left') });
  tell('No line', note('lost'));
  moderator.ask('sequel', note('all read'));
  await wait(0.5);
  tell('Sold out', note('void'));
  // The same text told again is kept once, with the later callback: 'lost' does not run, 'lost
  // again' does.
  tell('No line', note('lost again'));
  // The newest message is read first. Its callback tells 'Bye', which in turn comes before the
  // older 'No line'.
  tell('Logged out', () => tell('Bye', note('bye')));
  // A message taken back is not shown and its callback does not run, so 'void' is missing from
  // `done`.
  manager.takeBack('Sold out');
  // The elements are awaited one after another, so each read answers its message before the next
  // one looks. The question that was pushed aside comes last, and the sequel runs once nothing is
  // left to read.
  expect([await read(), await read(), await read(), await read()]).toEqual([
    'Logged out',
    'Bye',
    'No line',
    'Leave?',
  ]);
  expect(done).toEqual(['bye', 'lost again', 'left', 'all read']);
});

test('an alert is as high as its texts need, whatever stood there before', async () => {
  const height = async (options: AlertOptions) => {
    await alert(options);
    return [find('_Background').height, isShown('_TitleRoom')];
  };
  const plain = await height({ mainText: 'Hi' });
  expect(plain).toEqual([390, false]);
  const titled = await height({ mainText: 'Hi', alertTitle: 'Hello' });
  expect(titled).toEqual([expect.any(Number), true]);
  expect(titled[0]).toBeGreaterThan(390);
  expect((await height({ mainText: 'long text '.repeat(40) }))[0]).toBeGreaterThan(600);
  // The hidden alert is used again, so sizes left by the long text would show here. A title alone
  // needs the same height as a title with one short line.
  expect([await height({ mainText: 'Hi' }), await height({ alertTitle: 'Hello' })]).toEqual([plain, titled]);
});

test('the countdown of an alert acts once, and not at all when it is closed before', async () => {
  let left = 0;
  // The countdown is given as texts. From '4' the message reads 3 after half a second, as the
  // count starts one below.
  const idle = { mainText: 'Still there?', arg0: () => left++, arg1: '4', arg2: '1' };
  await alert(idle);
  expect(textAt('_MessageLab')).toBe('Still there?..3');
  manager.HideWindow(windowID.WindowID_Alert);
  // Longer than the whole countdown, so a timer that survived the closing would be noticed.
  await wait(5);
  expect(left).toBe(0);
  await alert(idle);
  await wait(8);
  expect([left, textAt('_MessageLab')]).toEqual([1, 'Still there?..0']);
});

test('a notice with a picture makes room for it, and a later one without does not', async () => {
  const picture = new GameNode('picture');
  picture.setSize(100, 100);
  const show = async (options: object) => {
    manager.ShowWindow(windowID.WindowID_AutoAlert, { title: 'Bet', msg: 'It is 500 now', ...options });
    await wait(0.5);
    return find('_Background').height;
  };
  let confirmed = 0;
  const high = await show({ msgSpr: picture, confirmEvent: () => confirmed++ });
  await touch('_ConfirmBtn');
  // The picture is 100 high and brings 32 more with it. The second notice is opened only here,
  // after the first was closed by its button.
  expect(high - (await show({}))).toBe(132);
  // Without a `confirmEvent` the notice is closed by `_SingleBtn`, and the handler of the first
  // one is not called again.
  await touch('_SingleBtn');
  expect([confirmed, manager.GetWindow(windowID.WindowID_AutoAlert)]).toEqual([1, null]);
});

// Bubbles

test('a prompt shows a little later, points at its node for 5 seconds, and waits for busy windows', async () => {
  const target = new GameNode('target');
  // Nothing in this test switches the target on again, yet its text is active in the tree later:
  // showing the prompt does that.
  target.active = false;
  world.canvas?.addChild(target);
  const told: string[] = [];
  // The callback runs when a prompt is accepted, so `told` lists the accepted ones and leaves out
  // the refused.
  const prompt = (text: string) => manager.tipsPromt({ parentNode: target, text }, () => told.push(text));
  await alert({ mainText: 'busy' });
  prompt('refused');
  manager.HideWindow(windowID.WindowID_Alert);
  prompt('first');
  // Refused because the first prompt holds the place, even though it is not visible yet.
  prompt('refused');
  await wait(0.1);
  // The bubble already hangs on its target but is not active before its short delay is over.
  expect([told, target.children.map((bubble) => bubble.activeInTree)]).toEqual([['first'], [false]]);
  await wait(0.2);
  expect([textAt('target/Text'), isShown('target/Text')]).toEqual(['first', true]);
  await wait(5);
  expect(target.children.length).toBe(0);
  prompt('second');
  await wait(0.3);
  manager.closePromt();
  expect([told, target.children.length]).toEqual([['first', 'second'], 0]);
  prompt('covered');
  await wait(0.3);
  // A window that opens removes the bubble at once instead of covering it.
  await alert({ mainText: 'busy again' });
  expect(target.children.length).toBe(0);
});

test('a prompt about one of many buttons covers none of them', async () => {
  // Three buttons, each 70 high and 105 apart, leave gaps of 35 between them.
  const column = [-1, 0, 1].map((place) => {
    const button = new GameNode(`button ${place}`);
    button.addComponent(Button);
    button.setSize(70, 70);
    world.canvas?.addChild(button);
    button.setPosition(200, 105 * place);
    return button;
  });
  manager.tipsPromt({ parentNode: column[1], text: 'Tap here to add as friends.', contentWidth: 240 });
  await wait(0.3);
  const bubble = boxOf(find('TipsPromt/Content'));
  expect(column.filter((button) => overlap(boxOf(button), bubble))).toEqual([]);
  // Its text has two lines, in the middle of the button's height.
  expect((bubble.top + bubble.bottom) / 2).toBeCloseTo(column[1]?.toWorld().y ?? 0);
});

test('a prompt spares what has to be seen, of a name only its letters', async () => {
  const target = new GameNode('portrait');
  target.setSize(80, 80);
  const name = new GameNode('name');
  name.addComponent(Label).text = 'Ann';
  name.setSize(400, 40);
  name.setPosition(0, 90);
  for (const node of [target, name]) world.canvas?.addChild(node);
  const box = name.addComponent(ToSee).box;
  // The node is 400 wide, but only the letters of 'Ann' count, so a bubble may use the empty rest.
  expect(box.right - box.left).toBeLessThan(100);
  manager.tipsPromt({ parentNode: target, text: 'Tap here' });
  await wait(0.3);
  expect(overlap(boxOf(find('TipsPromt/Content')), box)).toBe(false);
});

test('of two bubbles the second is seen after the first, and neither through a window', async () => {
  const bubbles = ['first', 'second'].map((name) => new GameNode(name));
  for (const bubble of bubbles) {
    world.canvas?.addChild(bubble);
    moderator.show(bubble, bubble);
  }
  const seen = async () => {
    await wait(0.5);
    // A bubble that is held back may be either inactive or transparent; both count as unseen.
    return bubbles.map(({ active, opacity }) => active && opacity > 0);
  };
  expect(await seen()).toEqual([true, false]);
  await alert({ mainText: 'busy' });
  expect(await seen()).toEqual([false, false]);
  manager.HideWindow(windowID.WindowID_Alert);
  // The window hid both, and the order is kept afterwards: the first comes back, not the one that
  // was waiting.
  expect(await seen()).toEqual([true, false]);
  // Switching the first bubble off is enough to pass the turn on; no call to the moderator is
  // needed.
  find('first').active = false;
  expect(await seen()).toEqual([false, true]);
});

test('a pointing bubble is as wide as its text needs and stands on the side it is told', async () => {
  // `get` reads only what has been loaded, so the prefab is fetched first and given a moment to
  // arrive.
  resources.load('prefabs/AutoTips', 'prefab', () => {});
  await wait(0.1);
  const prefab = resources.get('prefabs/AutoTips', 'prefab');
  const bubble = prefab && instantiate(prefab).getComponent(AutoTips);
  if (!bubble || !world.canvas) throw new Error('no bubble');
  // A width of 10 is far too small on purpose: the content has to grow to the text's width plus
  // 70.
  const options: AutoTipsOptions = { parent: world.canvas, text: 'Bonus roll, roll again!', width: 10 };
  const low = () => {
    const { content, node } = bubble;
    return content.y - content.height / 2 + node.y;
  };
  bubble.init({ ...options, pos: { x: 0, y: 35 } });
  expect(bubble.content.width).toBeCloseTo(bubble.text.textWidth + 70);
  expect(low()).toBeGreaterThan(35);
  // With `arrowDire` 0 the bubble hangs below its point, so its upper edge is compared; without
  // it, the bubble stands above and the lower edge counts.
  bubble.init({ ...options, pos: { x: 0, y: -40 }, arrowDire: 0 });
  expect(low() + bubble.content.height).toBeLessThan(-40);
});

test('a switch tells only of the taps that it takes', async () => {
  const told: boolean[] = [];
  const node = instantiate(
    <node name="Music" width={100} height={60}>
      <UIToggle />
      <node name="Switch_1" />
      <node name="Switch_2" />
    </node>,
  );
  world.canvas?.addChild(node);
  const toggle = node.getComponent(UIToggle) as UIToggle;
  toggle.InitData(false, true, (_touch, on) => told.push(on));
  await touch('Music');
  // A disabled switch neither changes nor tells, so the second tap adds nothing to `told`.
  toggle.SetDisable(true);
  await touch('Music');
  expect([told, toggle.isCheck, isShown('Switch_1'), isShown('Switch_2')]).toEqual([
    [false],
    false,
    true,
    false,
  ]);
  // Setting the state from code moves the picture but does not call back, so the count stays at 1.
  toggle.isCheck = true;
  expect([told.length, isShown('Switch_1')]).toEqual([1, false]);
});
