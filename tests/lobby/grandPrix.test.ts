import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { ServerTime } from '@/core/util/ServerTime';
import { GameNode, Label, world } from '@/engine';
import { RoomCfgModel } from '@/match/online/RoomCfgModel';
import { getTimeDelayIcon, getTimeDelayNum } from '@/rewards/activities/GrandPrixCfgModel';
import { GrandPrixIcon } from '@/rewards/inlets/GrandPrixIcon';
import '@/models';
import type { GameServers } from '../gameServers';
import { find, textAt, until, wait } from '../harness';
import { game } from '../match/play';
import { coinsOf, leaveEarly } from '../online/play';
import { openActivity } from './activities';
import { tap } from './visit';

const windows = UIManager.getInstance();
const player = DataModelManager.getModel('PersonalInfoModel');
const isShown = (path: string) => find(path).activeInTree;
/** A local time in the days of the grand prix, which runs from March 1, 9:00, to March 3, 22:00. */
const at = (day: number, hour: number, minute = 0) => new Date(2027, 2, day, hour, minute).getTime();

const grandPrix = {
  BeginTime: at(1, 9) / 1000,
  EndTime: at(3, 22) / 1000,
  LeveLimit: 5,
  SceneID: 54452,
  HourRange: [
    { BeginHour: '11', EndHour: '14' },
    { BeginHour: '19', EndHour: '21' },
  ],
};
let net: GameServers;

beforeAll(async () => {
  vi.spyOn(CustomConfigLoader, 'getConfigByKey').mockImplementation(
    (id) =>
      ({ 1014: net?.servers.tables.read('RoomCfg_1.6.7'), 1016: { GrandPrix: [grandPrix] } })[id] as never,
  );
  net = await openActivity('GrandPrix');
  RoomCfgModel.loadRoomSetting();
}, 60_000);

beforeEach(() => {
  player.Score = 200;
});

test.each([
  ['before it begins, its first hours count', at(1, 8), true, '3h'],
  ['in the last hour it counts minutes', at(1, 13, 55), false, '5min'],
  ['after the first hours come the second', at(1, 14), true, '5h'],
  ['after the last ones come those of tomorrow', at(1, 21), true, '14h'],
  ['it does not open again', at(3, 21), undefined, undefined],
])('%s', async (_name, time, isClosed, left) => {
  ServerTime.set(time);
  await wait(0.1);
  expect(isShown('GrandPrixInlet')).toBe(left !== undefined);
  if (left)
    expect([isShown('GrandPrixInlet/_Lcok'), textAt('GrandPrixInlet/_TimeLab')]).toEqual([isClosed, left]);
});

test('durations are told in one unit or two', () => {
  const seconds = [45, 60, 120, 3600.5, 3660, 90_000, 86_460];
  expect(seconds.map((time) => [getTimeDelayIcon(time * 1000), getTimeDelayNum(time * 1000)])).toEqual([
    ['45 s', '45 s'],
    ['60 s', '60 s'],
    ['2min', '2 min 0 s'],
    ['1h', '1 h 1 s'],
    ['1h', '1 h 1 min'],
    ['1d', '1 d 1 h'],
    ['1d', '1 d 1 min'],
  ]);
});

/** What the alert says after a touch on the icon. */
async function refusal(): Promise<string | undefined> {
  await wait(0.1);
  await tap('GrandPrixInlet');
  const said = textAt('Alert/_MessageLab');
  windows.HideWindow(windowID.WindowID_Alert);
  return said;
}

test('who cannot play yet is told when he can', async () => {
  ServerTime.set(at(2, 12));
  player.Score = 0;
  expect(await refusal()).toBe('Unlock when level reaches 5');
  player.Score = 200;
  ServerTime.set(at(2, 18, 30));
  expect(await refusal()).toMatch(/^Open the big win after (30 min 0 s|29 min 59 s)$/);
});

test('an icon in any other place takes room only while there is a grand prix', async () => {
  const icon = new GameNode('GrandPrixIcon');
  const button = new GameNode('_BtnGrandPrix');
  for (const name of ['_LeveLcok', '_LcokLab', '_Time', '_TimeLab', '_Lcok']) {
    const part = new GameNode(name);
    part.addComponent(Label);
    button.addChild(part);
  }
  icon.addChild(button);
  icon.addComponent(GrandPrixIcon);
  find('Canvas').addChild(icon);
  const seen = async (time: number) => {
    ServerTime.set(time);
    await wait(0.1);
    return [icon.width, icon.height, button.activeInTree];
  };
  expect(await seen(at(3, 21))).toEqual([0, 0, false]);
  expect(await seen(at(2, 18))).toEqual([100, 98, true]);
  expect(textAt('GrandPrixIcon/_TimeLab')).toBe('60min');
  icon.destroy();
});

test('the window closes with the grand prix, and leads into its room', async () => {
  ServerTime.set(at(2, 13, 59) + 58_000);
  await tap('GrandPrixInlet');
  await until(() => windows.GetWindow(windowID.WindowID_GrandPrixPanel));
  await until(() => !windows.GetWindow(windowID.WindowID_GrandPrixPanel));

  ServerTime.set(at(2, 20));
  await wait(0.1);
  await tap('GrandPrixInlet');
  await until(() => windows.GetWindow(windowID.WindowID_GrandPrixPanel));
  await wait(0.5);
  expect(
    ['_Award', '_PlayerNum', '_GameType', '_Tickets'].map((name) => textAt(`GrandPrixPanel/${name}`)),
  ).toEqual(['10,000', '2Players', 'Power', '5000']);
  const had = coinsOf(net);
  await tap('GrandPrixPanel/_BtnPlay');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && game.gameStartTime > 0);
  expect([coinsOf(net), game.gameType]).toEqual([had - 5000, 5]);
  expect(net.errors).toEqual([]);
});

test('after it the lobby offers all other ways to play', async () => {
  await leaveEarly();
  await until(() => windows.GetWindow(windowID.WindowID_MainSelectPanel));
  await wait(2);
  expect(windows.getCurWindow(windowID.WindowID_OnlineSelectPanel)).toBe(false);
  await tap('InentClasslc/_BtnBg');
  expect(isShown('OnlineSelectPanel/_BtnStart')).toBe(true);
});
