import { beforeAll, expect, test, vi } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';
import { instantVideos } from '@/hosts/instant/video';
import { AdManager } from '@/rewards/AdManager';
import '@/rewards/ads/shareInstead';
import { touch, until, wait } from '../harness';
import { enterInstantLobby } from '../lobby/instantLobby';
import { person } from '../login/hosts';

const windows = UIManager.getInstance();
const ads = AdManager.getInstance;
const earned: string[] = [];
const answers: string[] = [];
const show = (what: string) =>
  ads().showAds(ads().getIdGems(), () => earned.push(what), {
    shareType: 20,
    shareFinishFun: () => answers.push('shared'),
  });
const asksToShare = () => windows.GetWindow(windowID.WindowID_Alert) !== null;

beforeAll(enterInstantLobby, 60_000);

test('a video is loaded ahead, and the next one half a minute later at the earliest', async () => {
  await until(() => ads().isLoaded());
  show('first');
  // A second touch; then a match is left, which ends all timers.
  show('second');
  TimerManager.removeAllTimeCallBack();
  await until(asksToShare);
  await wait(0.5);
  expect([earned, ads().isLoaded()]).toEqual([['first'], false]);
  await touch('Alert/_CancelBtn');
  await until(() => ads().isLoaded(), 32);
});

test('who closes a video too early may share instead', async () => {
  const failed = vi.fn();
  MessageCenter.addListen(failed, failed, MessageIDS.MsgID_WatchedFail);
  person.choice = undefined;
  show('third');
  await until(asksToShare);
  expect([failed.mock.calls.length, earned]).toEqual([1, ['first']]);
  person.choice = 0;
  await wait(0.5);
  await touch('Alert/_ConfirmBtn');
  await until(() => answers.length > 0);
  expect([answers, earned]).toEqual([['shared'], ['first']]);
  expect(DataModelManager.getModel('GameInfoModel').isInterruptMirvo).toBe(false);
});

test('a video that the host never gives keeps no other back', async () => {
  await until(() => ads().isLoaded(), 60);
  const make = vi.spyOn(instantVideos, 'make').mockReturnValueOnce(new Promise(() => {}));
  show('fourth');
  await until(() => make.mock.calls.length > 0, 60);
  // Whatever offers a video asks for one.
  const asksAgain = () => ads().loadAds() ?? ads().isLoaded();
  await until(asksAgain, 100);
  expect(earned).toEqual(['first', 'fourth']);
});
