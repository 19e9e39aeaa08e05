/// <reference types="facebook-instant-games" />
import { beforeAll, expect, test, vi } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { LocalManager } from '@/core/storage/LocalManager';
import { world } from '@/engine';
import { type CoinPacks, findPacks } from '@/lobby/coins/coinPacks';
import type { RoomRow } from '@/match/online/RoomCfgModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textAt, touch, until, wait } from '../harness';
import { person, servers } from '../login/hosts';
import { isShown } from '../windows';
import { enterInstantLobby } from './instantLobby';
import { tap } from './visit';

const profile = DataModelManager.getModel('PersonalInfoModel');

const STAKE = { id: 1452, minbean: 200_000 } as RoomRow;

/** One stake is offered a gift pack. */
function sellGiftPack(): void {
  const { tables } = servers.servers;
  const read = tables.read.bind(tables);
  const table = read<Record<string, object[]>>('TARVOInsufficientCoinConfig');
  const pack = { id: 'gift', type: '2', connectID: 'gift_1002' };
  const enter = [...(table.enter ?? []), { id: STAKE.id, deductCoin: STAKE.minbean, discount_Id: 'gift' }];
  const texts = Reflect.get(tables, 'texts') as Map<string, string>;
  texts.set(
    'TARVOInsufficientCoinConfig',
    JSON.stringify({ ...table, enter, gift: [...(table.gift ?? []), pack] }),
  );
}

beforeAll(async () => {
  sellGiftPack();
  await enterInstantLobby();
}, 60_000);

/** Touches the start of a match for 10,000 coins with 2,500, and so is offered more. */
async function wantTooMuch(): Promise<void> {
  servers.servers.accounts.change([MirvoFacade.getCore().playerInfo.uin], (account) => {
    account.coins = 2500;
  });
  OnOnlyRefreshCoins();
  await until(() => profile.Bean === 2500);
  await tap('InentClasslc/_BtnBg');
  await tap('OnlineSelectPanel/_BtnJia');
  await touch('OnlineSelectPanel/_BtnStart');
  await until(() => isShown(windowID.WindowID_InsufficientCoinPanel));
  await wait(0.6);
}

test('a gift pack can be what is sold for a stake', async () => {
  let packs: CoinPacks | undefined;
  findPacks(STAKE, (found) => {
    packs = found;
  });
  await until(() => packs);
  const [base, discount] = packs ?? [];
  expect([base, discount]).toEqual([
    undefined,
    expect.objectContaining({ coins: 10_000, isGift: true, price: expect.stringMatching(/\d/) }),
  ]);
});

test('nothing is sold for money on a device without payments', async () => {
  const devices = vi.spyOn(FBInstant, 'getSupportedAPIs').mockReturnValue([]);
  const found = vi.fn();
  findPacks(STAKE, found);
  expect(found).toHaveBeenCalledWith();
  devices.mockRestore();
});

test('coins that come late are not sold again to who can pay the stake with them', async () => {
  await wantTooMuch();
  person.choice = 0;
  servers.intercept = (path) => (path === '/host/pay' ? { status: 500 } : undefined);
  await tap('_Buy01');
  await until(() => isShown(windowID.WindowID_Alert));
  await wait(0.6);
  const open = () => [windowID.WindowID_InsufficientCoinPanel, windowID.WindowID_Alert].map(isShown);
  expect([open(), textAt('Alert/_MessageLab')]).toEqual([
    [true, true],
    expect.stringContaining('Failed to send item'),
  ]);
  servers.intercept = () => undefined;
  MessageCenter.sendMessage(MessageIDS.MsgID_HallIsBack);
  await until(() => profile.Bean === 12_500);
  await wait(0.6);
  expect(open()).toEqual([false, false]);
  await tap('OnlineSelectPanel/_BtnReturn');
});

test('coins that are bought for a stake lead into its room', async () => {
  await wantTooMuch();
  expect(['_Tile', '_UnderTile', '_Price01', '_Price02'].map(textAt)).toEqual([
    'You need at least 10,000 coins to play.',
    'you now have 2,500 coins',
    expect.stringContaining('0.99'),
    expect.stringContaining('1.99'),
  ]);

  // A purchase that the player breaks off can be tried again.
  person.choice = undefined;
  await tap('_Buy01');
  expect(isShown(windowID.WindowID_Alert)).toBe(false);
  person.choice = 0;
  await tap('_Buy01');
  await until(() => isShown(windowID.WindowID_NewDiBaoRewardPanel));
  await wait(0.6);
  expect(textAt('_ShowCoinNum')).toContain('10,000');
  expect(servers.servers.accounts.get(MirvoFacade.getCore().playerInfo.uin)?.coins).toBe(12_500);
  await touch('_BtnStartGame');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name);
  // Who goes to play is offered nothing else.
  expect(LocalManager.getGiftBagDay()).toBeNull();
  expect(DataModelManager.getModel('GameInfoModel').roomData?.minbean).toBe(10_000);
});
