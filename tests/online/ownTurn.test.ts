import { beforeAll, expect, test, vi } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UIManager } from '@/core/ui/UIManager';
import { Button, boxOf, GameNode, overlap, page } from '@/engine';
import type { Player } from '@/match/seats/Player';
import type { SeatManager } from '@/match/seats/SeatManager';
import type { GameServers } from '../gameServers';
import { find, until, wait } from '../harness';
import { canRoll, game, roster, rules } from '../match/play';
import { beRich, leaveEarly, playOn, sitDown, startOnline } from './play';

const POWER_MATCH = 29452;
const windows = UIManager.getInstance();
const { WindowID_InGamePlayerInfo: CARD, WindowID_PropsPromtPanel: SUGGESTION } = windowID;

let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
}, 60_000);

test('at his turn a player sees his die, and is invited to it only while it takes touches', async () => {
  beRich(servers);
  const others = await sitDown(servers, POWER_MATCH, 3);
  while (canRoll() !== 0) await playOn(others);
  // What lies at the edge of the board does not drive the bubble away from its item.
  const lying = new GameNode();
  lying.setSize(40, 40);
  lying.setPosition(0, -330);
  lying.addComponent(Button);
  find('GamePanel').addChild(lying);
  // The button appears with the turn: it is not in the picture yet when the bubble looks for its place.
  const shows = vi.spyOn(page, 'shows').mockReturnValue(false);
  windows.ShowWindow(SUGGESTION, [ConstDefine.PropsType.ControlCastData]);
  await until(() => windows.GetWindow(SUGGESTION)?.node.active);
  shows.mockRestore();
  await wait(0.5);
  const bubble = boxOf(find('PropsPromtPanel/ItemPromt1/Bubble'));
  const seats = rules().localPlayerView.playerManagerCom as SeatManager;
  const neighbour = seats.playerObjList[3] as Player;
  const near = [
    lying,
    find('_UndoBtn'),
    neighbour._PlayerIcon,
    neighbour.node.child('_NameNode/_PlayerName1'),
  ];
  expect(near.map((node) => overlap(bubble, boxOf(node)))).toEqual([true, false, false, false]);

  const hand = find('_HintNode').child('Hand');
  const invited = [1, 0].map((trustState) => {
    MessageCenter.sendMessage(MessageIDS.MsgID_Trust, { trustState }, false);
    return hand.activeInTree;
  });
  expect(invited).toEqual([false, true]);

  while (game.CurSeat === 0) await playOn(others);
  windows.ShowWindow(CARD, [2, { x: 0, y: 0 }]);
  await until(() => {
    for (const player of others) player.step();
    return canRoll() === 0;
  }, 120);
  expect([windows.GetWindow(CARD), roster.TrustState]).toEqual([null, 0]);
  await leaveEarly();
}, 60_000);
