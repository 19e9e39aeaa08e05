import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { host } from '@/core/util/host';
import { EditBox, environment } from '@/engine';
import { askAfterLevelUp, askAfterMatch } from '@/match/result/ratingAfterMatch';
import { platform } from '@/mirvo/platform';
import { find, until, wait } from '../harness';
import { startOnline } from '../online/play';
import { isShown } from '../windows';
import { answer, openLobby, tap } from './visit';

const session = () => DataModelManager.getModel('GameInfoModel');
const { WindowID_AssessPanel: RATING, WindowID_FeedDackPanel: FEEDBACK, WindowID_Setting } = windowID;

beforeAll(async () => {
  environment.system = 'android';
  await import('@/mirvo/hall/feedback'); // loads in real time, while the test steps its own
  await startOnline();
  session().userLoginType = LoginType.GuestLogin;
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await openLobby();
}, 60_000);
beforeEach(() => vi.restoreAllMocks());

test('players with a store are asked to rate the game: once for their wins, and for some levels', async () => {
  const wins = (count: number) => {
    session().playerStreakTimes = count;
    return askAfterMatch(false);
  };
  expect(wins(3)).toBe(true);
  vi.spyOn(host, 'hasStore').mockReturnValue(true);
  const store = vi.spyOn(host, 'openStore').mockReturnValue(true);
  expect([2, 3].map(wins)).toEqual([true, false]);
  await until(() => isShown(RATING));
  await wait(0.6);
  await tap('AssessPanel/_BtnRate');
  expect([store.mock.calls.length, isShown(RATING), wins(6)]).toEqual([1, false, true]);

  // Level 9, then level 10, which waits for the end of the congratulations.
  for (const [score, asks] of [
    [460, false],
    [470, true],
  ] as const) {
    DataModelManager.getModel('PersonalInfoModel').Score = score;
    session().playerStreakTimes = 1;
    expect([askAfterMatch(true), isShown(RATING)]).toEqual([true, false]);
    askAfterLevelUp();
    expect(isShown(RATING)).toBe(asks);
  }
  await tap('AssessPanel/_BtnLater');
  expect(store).toHaveBeenCalledTimes(1);
});

test('what a player writes to the support arrives there, without blanks around it', async () => {
  const request = vi.spyOn(platform, 'request');
  const write = (text: string) => find('FeedDackPanel/_EditBox').getComponent(EditBox)?.write(text);
  await tap('FeedbackInlet');
  write(' \n ');
  expect(await answer('FeedDackPanel/_BtnSubmit')).toBe('Your must enter your feedback here.');
  expect(isShown(FEEDBACK)).toBe(true);
  write('  The dice\nare great & fair  ');
  expect(await answer('FeedDackPanel/_BtnSubmit')).toBe('Your feedback has been submitted successfully.');
  const sent = () =>
    request.mock.calls.find(([{ url }]) => url.includes('Tarvo_Support_Interface'))?.[0].body;
  await until(sent);
  expect(sent()).toContain('\nContent: The dice\nare great %26 fair\nNetWork: CONNECTED\n');
  expect([isShown(FEEDBACK), isShown(WindowID_Setting)]).toEqual([false, false]);
});
