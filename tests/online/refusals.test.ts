import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { versionToInt } from '@/base/versions';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label, world } from '@/engine';
import { RoomManager } from '@/match/online/RoomManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CReqSendChatMsg } from '@/protocol/lobby/chat';
import { textOf } from '@/text';
import { secondsOf } from '../../server/times';
import type { GameServers } from '../gameServers';
import { until } from '../harness';
import { game } from '../match/play';
import { TestPlayer } from '../server/TestPlayer';
import { letSpeak } from '../server/worldLine';
import { startOnline } from './play';

const alertText = () => world.root.findDeep('Alert')?.findDeep('_MessageLab')?.getComponent(Label)?.text;

let servers: GameServers;
let tomorrow: number;

beforeAll(async () => {
  servers = await startOnline();
  MirvoFacade.getCore().getContext()?.setGameVersionCode(versionToInt('2.2.8'));
  tomorrow = secondsOf(servers.servers.clock) + 86_400;
}, 60_000);

const defaults = {
  bans: { game: {}, matches: {}, chat: {} },
  versions: { oldest: '0.0.0', newest: '99.0.0', denied: [] },
  entrance: { canLogin: true, countryId: 356, notice: { title: '', text: '', button: '' } },
};
beforeEach(() => void Object.assign(servers.servers.settings, structuredClone(defaults)));

afterEach(async () => {
  UIManager.getInstance().HideWindow(windowID.WindowID_Alert);
  SceneManager.returnSelectScene();
  await until(() => world.sceneName === SceneManager.Select_Scene_Name && !world.changing);
});

test.each([
  [
    'who is in a game that is closed',
    () => ({ entrance: { ...defaults.entrance, notice: { title: '', text: 'At noon.', button: '' } } }),
    'Matching_Failed',
  ],
  ['an old game', () => ({ versions: { ...defaults.versions, oldest: '2.3.0' } }), 'Client_Low_Version'],
  [
    'one that is too new',
    () => ({ versions: { ...defaults.versions, newest: '2.2.7' } }),
    'Client_High_Version',
  ],
  [
    'a denied version',
    () => ({ versions: { ...defaults.versions, denied: ['2.2.8'] } }),
    'Client_Deny_Version',
  ],
  [
    'a banned player',
    () => ({ bans: { ...defaults.bans, matches: { [Number(game.userUin)]: tomorrow } } }),
    'Play_Punish_Enter_Room',
  ],
])('%s gets no seat and is told why', async (_who, settings, text) => {
  Object.assign(servers.servers.settings, settings());
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2);
  await until(alertText);
  expect(alertText()).toBe(textOf(`AlertText.${text}`));
});

test('a muted player is heard by nobody, and learns until when', () => {
  const ann = new TestPlayer(servers.servers, 'ann').connect('/hall');
  letSpeak(servers.servers, ann.uin);
  const message = { MessageContent: 'hello', ChannelType: 2, MessageType: 1 };
  const say = () => {
    const { ResultID, EndPunishTime } = ann.ask(
      CReqSendChatMsg.MsgID,
      new CReqSendChatMsg().fill({ Message: message }),
      CReqSendChatMsg.answer,
    );
    return [ResultID.tvalue, Number(EndPunishTime.tvalue)];
  };
  servers.servers.settings.bans.chat[ann.uin] = tomorrow;
  expect(say()).toEqual([-10004, 1000 * tomorrow]);
  servers.servers.settings.bans.chat[ann.uin] = tomorrow - 2 * 86_400;
  expect(say()).toEqual([0, 0]);
});
