import { beforeAll, expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { languages } from '@/lobby/settings/languages';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CHATSVR_CHANNEL_TYPE, CHATSVR_MSG_TYPE, CNotifyChatMsg } from '@/protocol/lobby/chat';
import { selectTable } from '@/text';
import { find, until, wait } from '../harness';
import { enterInstantLobby } from '../lobby/instantLobby';
import { faults } from '../lobby/textFaults';
import { tap } from '../lobby/visit';
import { servers } from '../login/hosts';

const windows = UIManager.getInstance();
const talk = DataModelManager.getModel('MainChatModel');
const DAY = 86_400;

let friend = 0;

beforeAll(async () => {
  await enterInstantLobby();
  const { accounts, clock } = servers.servers;
  const others = Array.from({ length: 24 }, (_, i) => {
    const { uin } = accounts.create(8, `Bea ${i}`);
    accounts.change([uin], (account) => {
      account.name = `Bea ${i}`;
    });
    return uin;
  });
  const ago = (row: number) => clock.now() / 1000 - ([60, DAY / 12, 10 * DAY, 60 * DAY][row % 4] ?? 0);
  accounts.change([MirvoFacade.getCore().playerInfo.uin], (account) => {
    account.friends = others.slice(0, 4);
    account.platformFriends = others.slice(2, 8);
    account.requests = others.slice(8, 16).map((uin, row) => ({ uin, time: ago(row), source: row }));
    account.opponents = others.slice(16).map((uin, row) => ({ uin, time: ago(row), mode: row + 1 }));
  });
  DataModelManager.getModel('FriendsInfoModel').refreshFriends();
  DataModelManager.getModel('PersonalInfoModel').Score = 100_000;
  [friend = 0] = others;
  await wait(1);
}, 60_000);

/** Somebody looks for partners for a kind of match. */
function recruit(gameType: number): void {
  const Message = {
    ChannelType: CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_TEAM,
    MessageType: CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_TEXT,
    MessageContent: btoa(`source=4&type=3&gameType=${gameType}&playerNum=1`),
  };
  talk.updateWorldChatData(new CNotifyChatMsg().fill({ UserInfo: { Uin: friend, Nick: 'Bea' }, Message }));
}

test.each(languages.map(({ lanKey }) => lanKey))(
  'every text of friends and chat has its room in %s',
  async (table) => {
    const found: Record<string, string[]> = {};
    const look = (path: string, what = '') => {
      const texts = faults(find(path));
      if (texts.length > 0) found[`${path} ${what}`] = texts;
    };
    selectTable(table);
    await wait(0.6);

    windows.ShowWindow(windowID.WindowID_FriendsPanel);
    await until(() => windows.GetWindow(windowID.WindowID_FriendsPanel));
    for (const tab of ['_FriendsTab', '_GameFriendsTab', '_FBFriendsTab', '_AddFriendsTab', '_RequestTab']) {
      await tap(`FriendsPanel/${tab}`);
      look('FriendsPanel', tab);
    }
    windows.HideWindow(windowID.WindowID_FriendsPanel);

    talk.initChatData();
    talk.gotoFriendChat(friend);
    await until(() => windows.GetWindow(windowID.WindowID_MainChatPanel));
    await wait(0.6);
    look('MainChatPanel', 'friend');
    await tap('MainChatPanel/_GiftBtn');
    look('MainChatPanel/_ChatGiftPanel');
    await tap('_CloseGift');
    for (const tab of ['_FriendToggle', '_WorldToggle', '_TeamToggle']) {
      if (tab === '_TeamToggle') for (const gameType of [1, 2, 3, 16]) recruit(gameType);
      await tap(`MainChatPanel/${tab}`);
      look('MainChatPanel', tab);
    }
    windows.HideWindow(windowID.WindowID_MainChatPanel);
    await wait(0.6);
    expect(found).toEqual({});
  },
);
