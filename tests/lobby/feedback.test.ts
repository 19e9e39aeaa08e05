import { expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { EditBox, world } from '@/engine';
import '@/models';
import { find, startGame, textAt, touch, until, wait } from '../harness';
import { asGuest, enterApp, good, servers, tryLogin } from '../login/hosts';

enterApp();

test('feedback is called submitted when it is, and else stays to be sent again', async () => {
  await startGame();
  await tryLogin('LoginApp', good, asGuest);
  UIManager.getInstance().ShowWindow(windowID.WindowID_FeedDackPanel);
  await wait(1);
  const box = find('FeedDackPanel/_EditBox').getComponent(EditBox) as EditBox;
  box.text = 'My coins are gone';
  servers.delayOf = () => 500;
  const submit = async () => {
    UIManager.getInstance().hideTips();
    await touch('FeedDackPanel/_BtnSubmit');
    // Nobody sends it twice meanwhile.
    expect(UIManager.getInstance().isShowLoaing()).toBe(true);
    await until(() => world.root.findDeep('TipsManage')?.findDeep('ShowBgText')?.activeInTree);
    const isKept = servers.lines.some((line) => line.includes('has sent feedback'));
    return [textAt('TipsManage/ShowBgText'), box.text, isKept];
  };
  servers.intercept = (path) => (path.includes('Support') ? { status: 500 } : undefined);
  expect(await submit()).toEqual(['Please check your network connection.', 'My coins are gone', false]);
  servers.intercept = () => undefined;
  expect(await submit()).toEqual(['Your feedback has been submitted successfully.', '', true]);
});
