import { beforeAll, beforeEach, expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { ServerTime } from '@/core/util/ServerTime';
import { clock, EditBox, Label, ScrollView, Sprite, world } from '@/engine';
import { fonts, setFonts } from '@/engine/text/fonts';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import {
  CHATSVR_CHANNEL_TYPE,
  CHATSVR_MSG_TYPE,
  CNotifyChatMsg,
  CReqPartInChatMsg,
  CReqSendChatMsg,
} from '@/protocol/lobby/chat';
import { type Answered, addressOf } from '@/protocol/request';
import type { QvProtocol, QvStruct } from '@/records';
import { loadTables } from '@/tables';
import { selectTable } from '@/text';
import '@/models';
import { logIn, net } from '../hall/loggedIn';
import { find, textAt, touch, until, visible, wait } from '../harness';
import { TestPlayer } from '../server/TestPlayer';
import { letSpeak } from '../server/worldLine';

// This player runs the game; the others speak to the servers by themselves.

const talk = DataModelManager.getModel('MainChatModel');
const windows = UIManager.getInstance();
const { E_CHATSVR_CHANNEL_TYPE_P2P: P2P, E_CHATSVR_CHANNEL_TYPE_WORLD: WORLD } = CHATSVR_CHANNEL_TYPE;
const { E_CHATSVR_CHANNEL_TYPE_TEAM: TEAM } = CHATSVR_CHANNEL_TYPE;
const { E_CHATSVR_MSG_TYPE_TEXT: TEXT, E_CHATSVR_MSG_TYPE_GIFT: GIFT } = CHATSVR_MSG_TYPE;
const BOMB = 452024200;
const CAT_BUBBLE = 452021505;
const GEMS = 452042001;
const HOUR = 3_600_000; // ms

let self = 0;
let bea: TestPlayer;

const accounts = net.servers.accounts;

function ask<Answer extends QvStruct>(request: QvProtocol & Answered<Answer>): Answer {
  return bea.ask(request.msgid, request, addressOf(request).answer);
}

/** The other player says something; to the world unless told otherwise. */
async function beaSays(MessageContent: string, ChannelType: number = WORLD, MessageType: number = TEXT) {
  const DstUin = ChannelType === P2P ? self : 0;
  const UserInfo = { BubbleID: CAT_BUBBLE };
  const Message = { DstUin, ChannelType, MessageType, MessageContent };
  ask(new CReqSendChatMsg().fill({ UserInfo, Message }));
  await wait(1.2); // no faster than the servers allow
}

/** What the other player has heard last. */
function heard() {
  const { Message } = bea.next(CNotifyChatMsg.MsgID).read(CNotifyChatMsg);
  return [Message.MessageType.tvalue, atob(Message.MessageContent.tvalue)];
}

/** Writes a text as a player does, and sends it. */
async function write(text: string): Promise<void> {
  find('MainChatPanel/_EditBox').getComponent(EditBox)?.write(text);
  await touch('_SendBtn');
  await wait(0.2);
}

/** What the rows on display show, from top to bottom: what is said, unless another label is asked for. */
const shown = (label = '_PromptLab') =>
  find('MainChatPanel')
    .getComponentsInChildren(Label)
    .filter(({ node }) => node.name === label && node.activeInTree)
    .sort((one, other) => other.node.toWorld(0, 0).y - one.node.toWorld(0, 0).y)
    .map(({ text }) => text);

beforeAll(async () => {
  selectTable('English');
  loadTables();
  await logIn('ann');
  self = MirvoFacade.getCore().playerInfo.uin;
  bea = new TestPlayer(net.servers, 'bea').connect('/hall');
  MirvoFacade.getHallManager().addChatEventListener();
  accounts.change([self, bea.uin], (ann, other) => {
    ann.friends.push(bea.uin);
    other.friends.push(self);
    other.items.push({ seq: 1000, id: CAT_BUBBLE, count: 1, start: 0, end: 0 });
    for (const { items } of [ann, other]) for (const item of items) if (item.id === GEMS) item.count = 1000;
  });
  letSpeak(net.servers, self, bea.uin);
  DataModelManager.getModel('FriendsInfoModel').refreshFriends();
  DataModelManager.getModel('BackpackDataModel').getBackpackData();
  ask(new CReqPartInChatMsg());
  SceneManager.loadSceneResource(SceneManager.getSelectScene());
  await until(() => world.sceneName === SceneManager.getSelectScene() && !world.changing);
  await until(() => talk.worldChannelID > 0);
  await wait(1);
  DataModelManager.getModel('PersonalInfoModel').Score = 100_000;
});

beforeEach(async () => {
  windows.HideWindow(windowID.WindowID_MainChatPanel);
  await wait(3.1); // the player may talk again
  bea.told.length = 0;
});

test('the lobby shows what was said last, and leads there', async () => {
  expect(textAt('_ChatTips')).toBe('Click here to chat');
  await beaSays('Anyone for a quick game?');
  expect(textAt('MainChatEntry/_ChatMsg')).toBe('Anyone for a quick game?');

  // Bubbles about the buttons are told in the same line.
  await until(() => find('MainChatEntry').activeInTree);
  await touch('MainChatEntry/_Bg');
  await until(() => windows.GetWindow(windowID.WindowID_MainChatPanel));
  await wait(0.5);
  expect(shown()).toEqual(['Anyone for a quick game?']);
  // It stands in the bubble that its sender wears.
  expect(find('MainChatPanel/_Bubble').getComponent(Sprite)?.frame).toBe('bg_bubble_cat');
  await write(' Me! ');
  expect(shown()).toEqual(['Anyone for a quick game?', ' Me! ']);
  expect(heard()).toEqual([TEXT, ' Me! ']);
  await write('And me!');
  expect(find('MainChatPanel/_EditBox').getComponent(EditBox)?.text).toBe('And me!');
  expect(bea.told).toEqual([]);
});

test('the longest message arrives whole', async () => {
  await touch('MainChatEntry/_Bg');
  await wait(0.5);
  await write('🎲'.repeat(300));
  const [, said = ''] = heard();
  const bytes = Uint8Array.from(String(said), (char) => char.charCodeAt(0));
  expect(new TextDecoder('utf-8', { fatal: true }).decode(bytes)).toMatch(/^(🎲){100,}$/u);
});

test('friends talk among themselves, with emoji and gifts; what was not read has a mark', async () => {
  await beaSays('See you at eight', P2P);
  expect([find('_ChatRedDot').active, LocalManager.getUnreadMsgList()]).toEqual([true, [String(bea.uin)]]);

  talk.gotoFriendChat(bea.uin);
  await until(() => windows.GetWindow(windowID.WindowID_MainChatPanel));
  await wait(0.5);
  expect(shown()).toEqual(['See you at eight']);
  expect([find('_ChatRedDot').active, LocalManager.getUnreadMsgList()]).toEqual([false, []]);

  await touch('_EmojiBtn');
  await touch('emoji7');
  await wait(3.1);
  expect(heard()).toEqual([CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_EMOJI, '7']);

  await touch('_GiftBtn');
  await touch('_SendGift');
  await wait(1);
  expect(heard()).toEqual([GIFT, `${BOMB}|1|BuyGiftSendSign`]);
  expect(DataModelManager.getModel('PersonalInfoModel').Gem).toBe(960);
  // Its scene is played for its giver, too.
  expect(visible().filter((path) => path.includes('_GiftNode/'))).not.toEqual([]);
});

test('on a slow line the friends are there who are known', async () => {
  talk.friendList = []; // the first look at them
  net.lineDelay = 1500;
  talk.gotoFriendChat(bea.uin);
  await until(() => windows.GetWindow(windowID.WindowID_MainChatPanel));
  const hint = textAt('_FriendTipsLabel');
  net.lineDelay = 0;
  expect(hint).toBe('Enter message');
});

test('what a friend writes while the line is dead, and nobody knows it yet, comes with the next one', async () => {
  const said = () => talk.friendChatMap.get(bea.uin)?.map(({ messageContent }) => messageContent) ?? [];
  talk.gotoFriendChat(bea.uin);
  await until(() => windows.GetWindow(windowID.WindowID_MainChatPanel));
  for (const socket of net.sockets) socket.isCut = true;
  await beaSays('Are you there?', P2P);
  expect(said()).not.toContain('Are you there?');
  net.disconnect();
  net.isOnline = true;
  await until(() => MirvoFacade.getCore().isHallFerrinOpened());
  MirvoFacade.getHallManager().onReconnectSucc();
  await until(() => said().includes('Are you there?'));
  await wait(1);
  expect(shown().at(-1)).toBe('Are you there?');

  // What has come is not kept.
  await beaSays('Good', P2P);
  await wait(6);
  OnOnlyRefreshCoins();
  await wait(1);
  expect([said().at(-1), net.servers.store.get(`chat/${self}`)]).toEqual(['Good', undefined]);
});

test('packs of emoji are for those who have them', async () => {
  talk.gotoFriendChat(bea.uin);
  await wait(0.5);
  await touch('_EmojiBtn');
  await touch('emojiTab1');
  await touch('EmojiCell');
  expect(bea.told).toEqual([]);
  expect(find('_BuyPanel').active).toBe(true);

  await touch('_BuyEmoji');
  await until(() => windows.GetWindow(windowID.WindowID_BuyEmojiPanel));
  await wait(0.5);
  await touch('BuyEmojiPanel/_BuyBtn');
  await until(() => windows.GetWindow(windowID.WindowID_ReceiveAward));
  windows.HideWindow(windowID.WindowID_ReceiveAward);
  await wait(0.5);
  expect(DataModelManager.getModel('PersonalInfoModel').Gem).toBe(361);
  expect(find('_BuyPanel').active).toBe(false);
  await touch('MainChatPanel/EmojiCell');
  await wait(0.2);
  expect(heard()).toEqual([CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_DYNAMICS_EMOJI, '452024000|0']);
});

test('long talks scroll; who reads what was said before is not disturbed', async () => {
  await touch('MainChatEntry/_Bg');
  await touch('_WorldToggle');
  const list = find('_ChatScrollView').getComponent(ScrollView) as ScrollView;
  for (let i = 1; i <= 250; i++) {
    talk.updateWorldChatData(
      new CNotifyChatMsg().fill({
        UserInfo: { Uin: 5, Nick: 'Lucas' },
        Message: { ChannelType: WORLD, MessageType: TEXT, MessageContent: btoa(`line ${i}`) },
      }),
    );
  }
  await wait(0.5);
  expect([talk.worldChatList.length, shown().at(-1)]).toEqual([200, 'line 250']);

  list.scrollToOffset(0, list.getScrollOffset().y - 2000);
  await wait(0.5);
  const read = shown();
  await beaSays('Hello?');
  expect(shown()).toEqual(read);
  await touch('_NewMsgTips');
  await wait(0.2);
  expect([shown().at(-1), find('MainChatPanel').findDeep('_NewMsgTips')?.active]).toEqual(['Hello?', false]);
});

test('a text still has its room when the letters of another script have come late', async () => {
  const usual = fonts;
  let missing = /[\u0900-\u097f]/g;
  let come = () => {};
  const coming = new Promise<void>((done) => {
    come = done;
  });
  // What stands for the letters until then is half as wide.
  setFonts({
    width: (text, ...style) =>
      usual.width(text, ...style) - usual.width(text.match(missing)?.join('') ?? '', ...style) / 2,
    load: (text) => (text.match(missing) ? coming : null),
  });
  await touch('MainChatEntry/_Bg');
  await beaSays('नमस्ते, कैसे हो?');
  const said = () =>
    find('MainChatPanel')
      .getComponentsInChildren(Label)
      .find(({ node, text }) => node.name === '_PromptLab' && text.startsWith('नमस्ते')) as Label;
  const { textHeight, textWidth } = said();

  missing = /(?!)/g;
  come();
  await until(() => said().textWidth > textWidth);
  expect(said().textHeight).toBe(textHeight);
  setFonts(usual);
});

test('who is muted, or new, reads why he cannot write', async () => {
  const profile = DataModelManager.getModel('PersonalInfoModel');
  await touch('MainChatEntry/_Bg');
  profile.Score = 0;
  await touch('_TeamToggle');
  expect(textAt('_ChatErrorLabel')).toBe('Play more matches to reach Level 2 to chat!');
  profile.Score = 100_000;
  await touch('_WorldToggle');
  expect([find('_InputBox').active, find('_ChatErrorTips').active]).toEqual([true, false]);
  // He is muted for an hour, and his phone's clock is a day ahead.
  ServerTime.set(clock.now() - 24 * HOUR);
  talk.mute(ServerTime.now() + HOUR);
  expect(textAt('_ChatErrorLabel')).toContain('muted until');
  expect(textAt('TipsManage/ShowBgText')).toContain('muted until');
  talk.isMuted = false;
  ServerTime.set(clock.now());
});

test('a chat that is switched off is silent until the player wants it back', async () => {
  const session = DataModelManager.getModel('GameInfoModel');
  session.isOpenChat = false;
  await beaSays('Anybody?');
  expect(textAt('MainChatEntry/_ChatMsg')).not.toBe('Anybody?');
  await touch('MainChatEntry/_Bg');
  await until(() => windows.GetWindow(windowID.WindowID_Alert));
  await touch('Alert/_ConfirmBtn');
  expect(session.isOpenChat).toBe(true);
});

test('a search for partners tells what is played and how many are there', async () => {
  await beaSays('source=4&type=3&gameType=16&playerNum=1', TEAM);
  expect(textAt('MainChatEntry/_ChatMsg')).toBe('Online-Power-2V2 1/2 Join');
  await touch('MainChatEntry/_Bg');
  await wait(0.5);
  expect([shown('_GameTypeLab'), shown('_GameNumLab')]).toEqual([['Online-Power-2V2'], ['1/2']]);
});
