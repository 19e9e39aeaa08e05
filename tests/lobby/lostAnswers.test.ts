import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { ConstDefine } from '@/core/const/ConstDefine';
import { LoginType } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label } from '@/engine';
import { MissionAd } from '@/lobby/missions/MissionAd';
import { StoreCfgModel } from '@/lobby/shop/StoreCfgModel';
import { Goods } from '@/protocol/goods';
import { TARVO_LOOKAD_REQUUEST_TYPE } from '@/protocol/lobby/activityCenter';
import { MailTag } from '@/protocol/platform/postSvr';
import { countOf } from '../../server/accounts/items';
import '@/models';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { AdManager } from '@/rewards/AdManager';
import '@/rewards/activities/AddFriendMissionModel';
import '@/rewards/activities/EndlessGiftModel';
import { RedEnvelopeModel } from '@/rewards/RedEnvelopeModel';
import { SharePresentModel } from '@/rewards/SharePresentModel';
import { textOf } from '@/text';
import type { Account } from '../../server/accounts/Account';
import { secondsOf } from '../../server/times';
import type { GameServers } from '../gameServers';
import { find, touch, until, wait } from '../harness';
import { coinsOf, startOnline } from '../online/play';
import { openLobby, tap } from './visit';

const windows = UIManager.getInstance();
const ads = AdManager.getInstance();
const { WindowID_ReceiveAward: REWARD } = windowID;
const isOpen = (id: WindowId) => windows.GetWindow(id)?.node.active === true;
let net: GameServers;

const own = () => net.servers.accounts.get(MirvoFacade.getCore().playerInfo.uin) as Account;
const change = (work: (account: Account) => void) => net.servers.accounts.change([own().uin], work);
const now = () => secondsOf(net.servers.clock);
const calendar = () => net.servers.calendar;
const COINS = [{ id: 40000001, num: 500 }];

beforeAll(async () => {
  net = await startOnline();
  net.servers.settings.shop.adsPerDay = 0; // nothing is given for videos
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.GuestLogin;
  const { announcement_info } = net.servers.tables.read<{ announcement_info: Record<string, object> }>(
    'AnnouncementCfg',
  );
  const rewarded = { ...announcement_info[1], announcement_pop_up_info: { pop_up_type: 1 } };
  const announcements = { announcement_info: { 1: rewarded } };
  vi.spyOn(CustomConfigLoader, 'getConfigByKey').mockImplementation(
    (id) => (id === ConstDefine.ConfigsType.AnnouncementCfg.id ? announcements : undefined) as never,
  );
  vi.spyOn(ads, 'isSupport').mockReturnValue(true);
  vi.spyOn(ads, 'isFilterAds').mockReturnValue(true);
  vi.spyOn(ads, 'showAds').mockImplementation((_placement, rewarded) => rewarded());
}, 60_000);

beforeEach(async () => {
  change((account) =>
    Object.assign(account, {
      created: calendar().startOfDay(calendar().today - 30),
      signStart: calendar().today,
      signed: 1,
    }),
  );
  await openLobby();
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await wait(2);
});

/** How an answer is taken away: from the moment before the touch. */
const losses = {
  'it is not sent': () => net.disconnect(),
  'it does not arrive': () => cut('isMute'),
  'its answer is lost': () => cut('isDeaf'),
};

function cut(way: 'isMute' | 'isDeaf'): void {
  for (const socket of net.sockets) if (socket.isOpen()) socket[way] = true;
  net.intercept = (_path, ask) => {
    if (way === 'isDeaf') ask();
    return 'never';
  };
}

async function closeRewards(): Promise<void> {
  if (isOpen(windowID.WindowID_SignInAwardIncreasePanel)) await tap('SignInAwardIncreasePanel/_CloseBtn');
  for (let times = 0; times < 3 && isOpen(REWARD); times++) await tap('ReceiveAwardPanel/_BtnGreat');
  await wait(3);
}

test('who buys while the line breaks pays once, and sees what he has bought when it is back', async () => {
  await tap('_BtnShop');
  const had = coinsOf(net);
  const [skin] = StoreCfgModel.getShopItems(ConstDefine.goodsType.Dice);
  cut('isDeaf');
  await touch('ShopPanel/ShopGoodsItem/_BuyBtn');
  await wait(1);
  expect(coinsOf(net)).toBe(had - (skin?.price ?? 0));
  net.disconnect();
  await wait(1);
  const hint = find('Tips').getComponentInChildren(Label)?.text;
  expect(hint).toBe(textOf('Tips.Tips_Netword_Fail_TryReconnect'));
  expect(windows.GetWindow(windowID.WindowID_Alert)).toBeNull();

  net.isOnline = true;
  net.intercept = () => undefined;
  await until(() => isOpen(REWARD));
  const shown = find('ReceiveAwardPanel')
    .getComponentsInChildren(Label)
    .map(({ text }) => text);
  expect(shown.join()).toContain('Airdrop (1d)');
  expect([coinsOf(net), DataModelManager.getModel('PersonalInfoModel').Bean]).toEqual([
    had - (skin?.price ?? 0),
    had - (skin?.price ?? 0),
  ]);
  await closeRewards();
});

test('a purchase that the hall has failed to make is none', async () => {
  await tap('_BtnShop');
  const had = coinsOf(net);
  vi.spyOn(net.servers.catalogue, 'give').mockImplementationOnce(() => {
    throw new Error('the disk is full');
  });
  await touch('ShopPanel/ShopGoodsItem/_BuyBtn');
  await wait(3);
  expect([net.errors.splice(0).length, isOpen(REWARD), coinsOf(net)]).toEqual([1, false, had]);
});

/** Something that the hall gives once: how it is due again, where it is touched, and whether it was given. */
interface Claim {
  window: WindowId;
  prepare: () => void;
  open: () => Promise<void>;
  button: string;
  isGiven: () => boolean;
  /** It was earned with a video, and comes without another one. */
  isEarned?: true;
  /** Whether the player can see that. */
  isSeen?: () => boolean;
}

const claims: Record<string, Claim> = {
  'the reward of a mission': {
    window: windowID.WindowID_TaskPanel,
    prepare: () => change((account) => void delete account.missions[1]),
    open: () => tap('_BtnTask'),
    button: 'TaskPanel/_Collect',
    isGiven: () => own().missions[1]?.taken === true,
  },
  'the coins of a friend': {
    window: windowID.WindowID_MailPanel,
    prepare: () => {
      const texts = ['', '100', '5', 'Bea', '', '', '', '0'];
      net.servers.mails.send(own().uin, MailTag.friend, texts, [{ id: 40000001, num: 100 }]);
    },
    open: () => tap('_BtnMail'),
    button: 'MailPanel/_Button',
    isGiven: () => net.servers.mails.of(own().uin).length === 0,
  },
  "a newcomer's gift": {
    window: windowID.WindowID_NewUserGiftPanel,
    prepare: () =>
      change((account) =>
        Object.assign(account, { created: calendar().startOfDay(calendar().today), once: {} }),
      ),
    open: async () => {
      DataModelManager.getModel('NewUserActivityModel').refresh();
      await wait(1);
      if (!isOpen(windowID.WindowID_NewUserGiftPanel)) windows.ShowWindow(windowID.WindowID_NewUserGiftPanel);
      await wait(1);
    },
    button: 'NewUserGiftPanel/_Content/_CollectBtn',
    isGiven: () => own().once['day 0'] === true,
    isSeen: () => !find('NewUserGiftPanel/_Content/_CollectBtn').activeInTree,
  },
  "the day's sign-in": {
    window: windowID.WindowID_SignInPanel,
    prepare: () => change((account) => Object.assign(account, { signStart: calendar().today, signed: 0 })),
    open: async () => {
      DataModelManager.getModel('SignInModel').reqSignIn();
      await until(() => isOpen(windowID.WindowID_SignInPanel));
      await wait(2);
    },
    button: 'SignInPanel/_CloseBtn',
    isGiven: () => own().signed === 1,
  },
  'a turn of the wheel': {
    window: windowID.WindowID_SharePresent,
    prepare: () => {
      change((account) => Object.assign(account, { today: {}, last: {} }));
      SharePresentModel.refresh();
    },
    open: async () => {
      windows.ShowWindow(windowID.WindowID_SharePresent);
      await wait(32);
    },
    button: 'SharePresentPanel/_BtnWatch',
    isGiven: () => own().today.wheel === 1,
    isEarned: true,
    isSeen: () => find('SharePresentPanel/_Cooling').active,
  },
  'a mail of the game': {
    window: windowID.WindowID_MailPanel,
    prepare: () => net.servers.mails.sendNews(own().uin, 'Thank you', 'Play on!', COINS),
    open: async () => {
      await tap('_BtnMail');
      await tap('MailPanel/_System');
    },
    button: 'MailPanel/_BtnAll',
    isGiven: () => net.servers.mails.of(own().uin).length === 0,
  },
  'the reward of an announcement': {
    window: windowID.WindowID_AnnouncementPanel,
    prepare: () => {
      change((account) => Object.assign(account, { once: {}, experience: 10 }));
      DataModelManager.getModel('AnnouncementModel').setLoginBeforeAnnouncement({});
      MessageCenter.sendMessage(MessageIDS.MsgID_TablesArrived);
    },
    open: async () => {
      DataModelManager.getModel('AnnouncementModel').checkLoginAfterAnnouncement();
      await wait(1);
    },
    button: 'AnnouncementPanel/_Confirm',
    isGiven: () => Object.keys(own().once).some((key) => key.startsWith('announcement')),
    isSeen: () => !isOpen(windowID.WindowID_AnnouncementPanel),
  },
  'coins for a new friend': {
    window: windowID.WindowID_AddFriendMissionPanel,
    prepare: () => {
      change((account) => Object.assign(account, { friends: [account.uin], once: {} }));
      DataModelManager.getModel('AddFriendMissionModel').reqAddFriendsActivityData();
    },
    open: async () => {
      windows.ShowWindow(windowID.WindowID_AddFriendMissionPanel);
      await wait(1);
    },
    button: '_MissionContent/_CollectBtn',
    isGiven: () => Object.keys(own().once).length === 1,
    isSeen: () => find('_MissionContent/_Finish').activeInTree,
  },
  'a gift of the endless chain': {
    window: windowID.WindowID_EndlessGiftPanel,
    prepare: () => {
      change((account) => Object.assign(account, { giftSteps: 0 }));
      DataModelManager.getModel('EndlessGiftModel').reqFetchEndlessGift();
    },
    open: async () => {
      windows.ShowWindow(windowID.WindowID_EndlessGiftPanel);
      await wait(1);
    },
    button: 'EndlessGiftPanel/_Six/Gift/_Claim',
    isGiven: () => own().giftSteps === 1,
    // The next one is for sale.
    isSeen: () =>
      find('EndlessGiftPanel/_Six').children.some(
        (gift) =>
          gift.findDeep('_Claim')?.activeInTree &&
          gift.findDeep('_ClaimText')?.getComponentInChildren(Label)?.text.startsWith('$'),
      ),
  },
  'a red envelope': {
    window: windowID.WindowID_RedEnvelopePanel,
    prepare: () => {
      const envelope = { token: 'red', coins: 100, friends: [1], opened: [] };
      change((account) => Object.assign(account, { envelopes: [envelope], today: {} }));
    },
    open: async () => {
      RedEnvelopeModel.reqQueryRedEvnelopeInfo(() => windows.ShowWindow(windowID.WindowID_RedEnvelopePanel));
      await wait(1);
    },
    button: 'RedEnvelopePanel/_BtnOpen',
    isGiven: () => own().envelopes[0]?.opened.length === 1,
  },
  'what is in a chest': {
    window: windowID.WindowID_BackpackPanel,
    prepare: () => change((account) => Object.assign(account, { items: [], chest: { id: 5, start: 0 } })),
    open: async () => {
      change(({ chest }) =>
        Object.assign(chest ?? {}, { start: now() - net.servers.settings.chest.opensAfter }),
      );
      windows.ShowWindow(windowID.WindowID_BackpackPanel, ConstDefine.goodsType.Prop);
      await wait(1);
    },
    button: 'BackpackPanel/_OpenBtn',
    isGiven: () => own().chest === null,
  },
};

const cases = Object.keys(claims).flatMap((what) => Object.keys(losses).map((how) => [what, how] as const));

test.each(cases)('%s comes once, also when %s', async (what, how) => {
  const { window, prepare, open, button, isGiven, isEarned, isSeen = isGiven } = claims[what] as Claim;
  prepare();
  await wait(0.5);
  await open();
  const had = coinsOf(net);
  losses[how as keyof typeof losses]();
  await touch(button);
  await wait(1);
  net.disconnect();
  await wait(2);
  net.isOnline = true;
  net.intercept = () => undefined;
  await until(() => MirvoFacade.getCore().isHallFerrinOpened());
  await wait(4);
  await closeRewards();
  if (isEarned) expect(isGiven()).toBe(true);
  if (!isGiven()) {
    // The window is as it was, and he tries again.
    if (!isOpen(window)) await open();
    await touch(button);
    await wait(12); // the wheel turns
    await closeRewards();
  }
  expect([isGiven(), isSeen(), windows.isShowLoaing()]).toEqual([true, true, false]);
  expect(coinsOf(net)).toBeGreaterThan(had);
  expect(DataModelManager.getModel('PersonalInfoModel').Bean).toBe(coinsOf(net));
});

test('what a video has earned while nobody was logged in is paid after the next login', async () => {
  const session = DataModelManager.getModel('SessionModel');
  const gems = () => countOf(own(), Goods.gems);
  const had = gems();
  session.loginRes = -1;
  MirvoFacade.getHallManager().reqLookAdGetReward(TARVO_LOOKAD_REQUUEST_TYPE.EN_TARVO_GET_LOOKAD_REWARD);
  await wait(1);
  expect(gems()).toBe(had);
  session.loginRes = 0;
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await until(() => gems() > had);
  await wait(1);
  expect(gems()).toBe(had + 1);
});

test('who has watched a video for a mission in vain can watch the next one when it counts', async () => {
  change(({ last }) =>
    Object.assign(last, { 'mission ad friendPresents': now(), 'mission ad onlineWins': now() }),
  );
  await openLobby();
  await tap('_BtnTask');
  await until(() => isOpen(windowID.WindowID_TaskPanel));
  await wait(0.5);
  const offers = () =>
    find('TaskPanel')
      .getComponentsInChildren(MissionAd)
      .flatMap(({ node }) => (node.activeInTree ? [node] : []));
  const texts = () => offers().map((node) => node.getComponentInChildren(Label)?.text);
  expect(texts()).toEqual(['+1', '+1']);
  await tap(offers()[0] ?? 'an offer');
  await tap('AdConfirmAlert/_ConfirmBtn');
  await wait(1);
  expect(texts().sort()).toEqual(['+1', expect.stringMatching(/^0[12]:/)]);
  windows.HideWindow(windowID.WindowID_TaskPanel);
});
