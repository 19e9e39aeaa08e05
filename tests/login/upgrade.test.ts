import { beforeEach, expect, test, vi } from 'vitest';
import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { UpgradeCfgModel, type UpgradeRow } from '@/login/UpgradeCfgModel';
import { NET_TYPE } from '@/mirvo/const/links';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/hall/HallManager';
import '@/login/facade';
import '@/models';
import '../harness';

Reflect.set(globalThis, 'mirvo-boot-nativeBridge', { callStaticMethod: () => undefined });
const core = MirvoFacade.getCore();

const below = (minVersion: string, body: string) => ({ minVersion, body });
const row: UpgradeRow = {
  id: '1',
  platform: 'Android',
  account: 'Guest',
  open: 1,
  specifyUpgrade: { version: '', body: 'this version' },
  forceAllUpgrade: below('1.0.0', 'all must'),
  forceWifiUpgrade: below('1.0.0', 'on wifi all must'),
  promotUpgrade: below('1.0.0', 'may'),
};

beforeEach(() => {
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.GuestLogin;
  core.playerInfo.uin = 12345;
});

/** The running version is 2.2.8. */
test.each<[string, Partial<UpgradeRow>, string | undefined, network?: number]>([
  ['nothing newer', {}, undefined],
  ['a named version', { specifyUpgrade: { version: '1.1.1;2.2.8', body: 'this version' } }, 'this version!'],
  ['an old version', { forceAllUpgrade: below('2.3.0', 'all must') }, 'all must!'],
  ['an old version on wifi', { forceWifiUpgrade: below('2.3.0', 'wifi') }, 'wifi!', NET_TYPE.wifi],
  ['an old version elsewhere', { forceWifiUpgrade: below('2.3.0', 'wifi') }, 'wifi', NET_TYPE.connected],
  ['an offer', { promotUpgrade: below('2.3.0', 'may') }, 'may'],
  ['a closed rule', { promotUpgrade: below('2.3.0', 'may'), open: 0 }, undefined],
  ['a rule for others', { promotUpgrade: below('2.3.0', 'may'), account: 'Fb' }, undefined],
  [
    'a rule for some last digits',
    { promotUpgrade: below('2.3.0', 'may'), lastuin: '5;7', fulluin: '9' },
    'may',
  ],
  [
    'their digits decide alone',
    { promotUpgrade: below('2.3.0', 'may'), lastuin: '1', fulluin: '12345' },
    undefined,
  ],
])('%s', (_case, change, prompt, network = NET_TYPE.connected) => {
  vi.spyOn(CustomConfigLoader, 'getConfigByKey').mockReturnValue([{ ...row, ...change }]);
  vi.spyOn(core, 'getNetworkState').mockReturnValue(network);
  const shown = vi.spyOn(UIManager.getInstance(), 'ask').mockReturnValue();
  shown.mockClear();
  UpgradeCfgModel.loadConfig();
  UpgradeCfgModel.checkVersion();
  const alert = shown.mock.calls[0]?.[0];
  expect(alert && alert.mainText + (alert.cancelCallback ? '!' : '')).toBe(prompt);
});
