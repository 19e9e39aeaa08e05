import { beforeAll, expect, test } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { languages } from '@/lobby/settings/languages';
import { StoreCfgModel } from '@/lobby/shop/StoreCfgModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { selectTable } from '@/text';
import { find, until, wait } from '../harness';
import { servers } from '../login/hosts';
import { enterInstantLobby } from './instantLobby';
import { faults } from './textFaults';

const { Coins, Dice, Bubble, Theme, Prop, ThemeEmoji, LimitEmoji, Gift, Gem } = ConstDefine.goodsType;
/** One thing of each kind. */
const OWNED = [452022005, 452021008, 452023004, 452041002, 452024001, 452024100, 452024202];

const windows = UIManager.getInstance();
const backpack = DataModelManager.getModel('BackpackDataModel');

beforeAll(async () => {
  await enterInstantLobby();
  const { accounts, catalogue } = servers.servers;
  accounts.change([MirvoFacade.getCore().playerInfo.uin], (account) => {
    for (const id of OWNED) catalogue.give(account, id, 3);
  });
  backpack.getBackpackData();
  await until(() => backpack.getItem(452024202));
}, 60_000);

test.each(languages.map(({ lanKey }) => lanKey))(
  'every text of the shop has its room in %s',
  async (table) => {
    const found: Record<string, string[]> = {};
    const look = async (id: Parameters<typeof windows.HideWindow>[0], name: string, what: string) => {
      await until(() => windows.GetWindow(id));
      await wait(0.6);
      const texts = faults(find(name));
      if (texts.length > 0) found[`${name} ${what}`] = texts;
      windows.HideWindow(id);
    };
    selectTable(table);
    await wait(0.6);

    for (const kind of [Coins, Dice, Bubble, Theme, Prop, Gem, ThemeEmoji]) {
      windows.openShop(kind);
      await look(windowID.WindowID_ShopPanel, 'ShopPanel', `${kind}`);
      windows.HideWindow(windowID.WindowID_PopGiftBagPanel);
      const items = StoreCfgModel.getShopItems(kind);
      windows.ShowWindow(windowID.WindowID_MinutePanel, { items, index: items.length - 1 });
      await look(windowID.WindowID_MinutePanel, 'MinutePanel', `${kind}`);
    }
    for (const kind of [Dice, Bubble, Theme, Prop, ThemeEmoji, LimitEmoji, Gift]) {
      windows.ShowWindow(windowID.WindowID_BackpackPanel, kind);
      await look(windowID.WindowID_BackpackPanel, 'BackpackPanel', `${kind}`);
      const owned = backpack.getDesignateList(kind) ?? [];
      windows.ShowWindow(windowID.WindowID_MinutePanel, { owned, index: 0 });
      await look(windowID.WindowID_MinutePanel, 'MinutePanel', `own ${kind}`);
    }
    windows.ShowWindow(windowID.WindowID_MysteryShopPanel);
    await look(windowID.WindowID_MysteryShopPanel, 'MysteryShopPanel', '');
    windows.ShowWindow(windowID.WindowID_PopGiftBagPanel, 'gift_1003');
    await look(windowID.WindowID_PopGiftBagPanel, 'PopGiftBagPanel', '');
    expect(found).toEqual({});
  },
);
