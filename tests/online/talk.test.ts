import { beforeAll, expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { EditBox, Label, Sprite } from '@/engine';
import { CNotifyTableMsgsParaBZQ, CRequestTalkOnTableBZQ } from '@/protocol/gamesvr';
import { TARVO_MSG_REQUEST_TYPE } from '@/protocol/logic';
import type { GameServers } from '../gameServers';
import { find, touch, until, visible, wait } from '../harness';
import { game, roster } from '../match/play';
import type { TablePlayer } from '../server/TablePlayer';
import { leaveEarly, sitDown, startOnline } from './play';

let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
}, 60_000);

/** What another player at the table hears: kind, number and text. */
function heardBy(player: TablePlayer): (string | number)[] {
  const { Type, TalkID, Msg } = player.next(CNotifyTableMsgsParaBZQ.MsgID).read(CNotifyTableMsgsParaBZQ);
  return [Type.tvalue, TalkID.tvalue, Msg.tvalue];
}

/** Opens one of the tabs of the table's chat. */
async function open(button: string): Promise<void> {
  await wait(2.1); // the player may talk again
  await touch(button);
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_ChatPanel));
  await wait(0.3);
}

const isOpen = () => UIManager.getInstance().GetWindow(windowID.WindowID_ChatPanel) !== null;
const said = (seat: number) => find(`PromptBox${seat}/_Text`).getComponent(Label)?.text;

test('players at a table talk: phrases, texts and emoji stand beside their seats', async () => {
  const [other] = (await sitDown(servers, 1452, 1)) as [TablePlayer];
  await open('_ChatBg');
  await touch('ChatPanel/chat2');
  expect([said(0), isOpen()]).toEqual(['Oh Teri!', false]);
  await wait(0.2);
  expect(heardBy(other)).toEqual([3, 2, 'Oh Teri!']);

  await open('_ChatBg');
  find('ChatPanel/_EditBox').getComponent(EditBox)?.write('Good luck');
  await touch('ChatPanel/_SendBtn');
  await wait(0.2);
  expect([said(0), heardBy(other)]).toEqual(['Good luck', [1, 0, '00000000000Good luck']]);

  await open('_ChatBg');
  await touch('_EmojiChatBg');
  await touch('ChatPanel/emoji6');
  await wait(0.2);
  expect(heardBy(other)).toEqual([2, 6, '']);
  expect(find('PromptBox0/_Face').getComponent(Sprite)?.frame).toBe('ku');

  await open('_EmojiChatBg');
  await touch('ChatPanel/_CloseEmoji');
  expect(isOpen()).toBe(false);

  const answer = (Type: number, TalkID: number, Msg: string) =>
    other.send(CRequestTalkOnTableBZQ.MsgID, new CRequestTalkOnTableBZQ().fill({ Type, TalkID, Msg }));
  answer(1, 0, '00000000000Thank you');
  await wait(0.2);
  expect(said(2)).toBe('Thank you');
  // Who is blocked is not heard.
  const isHeard = () => find('PromptBox2').active;
  await until(() => !isHeard());
  const player = DataModelManager.getModel('PlayerInfoModel').getPlayer(2)!;
  player.isBlockChat = true;
  answer(1, 0, '00000000000Rude words');
  await wait(0.2);
  expect(isHeard()).toBe(false);
  player.isBlockChat = false;
  servers.servers.accounts.change([other.uin], ({ items }) => {
    items.push({ seq: 1000, id: 452024002, count: 1, start: 0, end: 0 });
  });
  answer(9, 10204, '452024002');
  await wait(0.5);
  expect(find('PromptBox2/_Stage').children.filter(({ active }) => active)).toHaveLength(1);
  // Another one so soon is left out, and no fault of who watches.
  answer(9, 10204, '452024002');
  await wait(0.5);
  expect(visible().filter((path) => path.includes('TipsManage'))).toEqual([]);
  await leaveEarly();
}, 60_000);

test('who is muted reads until when, and stands in no bubble once he knows', async () => {
  const [other] = (await sitDown(servers, 1452, 1)) as [TablePlayer];
  const { bans } = servers.servers.settings;
  bans.chat[Number(game.userUin)] = Date.UTC(2099, 0) / 1000;
  const say = async () => {
    await open('_ChatBg');
    await touch('ChatPanel/chat2');
    await wait(0.2);
  };
  await say();
  await until(() => find('PromptBox0').active === false);
  await say();
  const told = find('TipsManage/ShowBgText').getComponentInChildren(Label)?.text;
  expect([told, find('PromptBox0').active]).toEqual([expect.stringContaining('muted until 2038'), false]);
  expect(() => heardBy(other)).toThrow();
  bans.chat = {};
  DataModelManager.getModel('MainChatModel').isMuted = false;
  await leaveEarly();
}, 60_000);

test('the chat does not lie over the result', async () => {
  const [other] = (await sitDown(servers, 1452, 1)) as [TablePlayer];
  other.step();
  other.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_TRUST);
  await open('_ChatBg');
  other.standUp();
  await until(() => game.isFinishGame);
  expect(isOpen()).toBe(false);
  await leaveEarly();
}, 60_000);

test('the card of a player is open until he leaves', async () => {
  const others = await sitDown(servers, 4452, 3);
  for (const player of others) player.step();
  const [stranger, unheard, heard] = others as [TablePlayer, TablePlayer, TablePlayer];
  const card = () => UIManager.getInstance().GetWindow(windowID.WindowID_InGamePlayerInfo);
  const read = async ({ seat }: TablePlayer) => {
    const shown = roster.GetLocalSeatFrom(seat, game.playerNum);
    UIManager.getInstance().ShowWindow(windowID.WindowID_InGamePlayerInfo, [shown, { x: 0, y: 0 }]);
    await until(card);
  };
  await read(unheard);
  stranger.standUp();
  await wait(3);
  expect(card()).not.toBeNull();
  // Somebody else has his seat.
  unheard.standUp();
  await until(() => !card());
  heard.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_TRUST);
  await read(heard);
  heard.standUp();
  await until(() => !card());
  await leaveEarly();
}, 60_000);
