import { MAX_DEVICE_INFO_LENGTH, TPlayerInfoTLV } from '@/protocol/platform/appStatus';
import type { QvPlayer } from '../core/QvPlayer';
import { mirvo } from '../head/mirvo';

export type DeviceInfo = InstanceType<typeof TPlayerInfoTLV>;

/** What the game knows better than the framework; an empty value changes nothing. */
export type GameDeviceInfo = Partial<Record<(typeof gameMembers)[number], string | number>>;

const longest = MAX_DEVICE_INFO_LENGTH - 1;

const gameMembers = [
  ...([
    'FriendsNum',
    'UserLevel',
    'ScreenWidth',
    'ScreenHight',
    'Density',
    'Memory',
    'ClientVersion',
  ] as const),
  ...(['SystemSoftware', 'SystemHardware', 'TelecomOper', 'UUID', 'CpuHardware', 'GLRender'] as const),
  ...(['GLVersion', 'DeviceId', 'Network', 'LoginChannel'] as const),
];

/** The device as the framework finds it. */
export function describeDevice(): DeviceInfo {
  const { context } = mirvo;
  const unknown = 'null';
  return new TPlayerInfoTLV().fill({
    ScreenWidth: context?.getScreenWidth() ?? 0,
    ScreenHight: context?.getScreenHight() ?? 0,
    Memory: 1024,
    TelecomOper: unknown,
    UUID: unknown,
    CpuHardware: unknown,
    GLVersion: unknown,
    GLRender: 'webgl',
    Network: 'wifi',
    SystemHardware: context?.getHardwareName(longest) ?? unknown,
    SystemSoftware: context?.getSysVersion(longest) ?? unknown,
    DeviceId: context?.getDeviceInfo(longest) ?? unknown,
    ClientVersion: context?.getGameVersionString() ?? '',
  });
}

/** Completes the description for a login. */
export function fillDeviceInfo(info: DeviceInfo, player: QvPlayer, game: GameDeviceInfo = {}): void {
  info.fill({
    PlatID: player.isPlatiOS() ? 0 : 1,
    OpenID: player.openid,
    OpenKey: player.accesstoken,
    Sex: player.isMale(),
  });
  for (const name of gameMembers) {
    const value = game[name];
    if (!value) continue;
    const isCut = name === 'SystemSoftware' || name === 'DeviceId';
    (info[name] as { tvalue: string | number }).tvalue = isCut ? String(value).slice(0, longest) : value;
  }
}
