/** A configuration table, which the servers know by its number. */
export interface ConfigTable {
  readonly id: number;
  /** Names its shipped file, and the copy that a device keeps. */
  readonly cfg: string;
  /** A member that it cannot do without; a table that has none is a list. */
  readonly part?: string;
  /** Of a list that is never empty: a member that each of its rows has. */
  readonly row?: string;
}

export const configTables = {
  UpgradeCfg: { id: 1000, cfg: 'UpgradeCfg' },
  TarvoCommonCfg: { id: 1001, cfg: 'TarvoCommonCfg' },
  RoomCfg: { id: 1002, cfg: 'RoomCfg' },
  PlayerLevelCfg: { id: 1003, cfg: 'PlayerLevelCfg' },
  StoreCfg: { id: 1004, cfg: 'StoreCfg' },
  LocalPushCfg: { id: 1005, cfg: 'LocalPushCfg' },
  GoodsCfg: { id: 1006, cfg: 'GoodsCfg', row: 'itemStyle' },
  ProbabilityCfg: { id: 1007, cfg: 'OfflineProbability', part: 'Person' },
  PlayerScoreCfg: { id: 1008, cfg: 'PlayerScoreCfg', row: 'totalExp' },
  StateConfig: { id: 1009, cfg: 'StateConfig', row: 'english' },
  BubbleConfig: { id: 1010, cfg: 'BubbleConfig' },
  ShopCfg: { id: 1011, cfg: 'ShopCfg', part: 'shopItem' },
  CharmGiftCfg: { id: 1012, cfg: 'CharmGift', row: 'id' },
  AdCfg: { id: 1013, cfg: 'AdCfg' },
  RoomCfg_167: { id: 1014, cfg: 'RoomCfg_1.6.7', row: 'minbean' },
  EntryCfg: { id: 1015, cfg: 'EntryCfg', row: 'EntryType' },
  GrandPrixCfg: { id: 1016, cfg: 'GrandPrixCfg', part: 'GrandPrix' },
  PopGiftBagCfg: { id: 1017, cfg: 'PopGiftBagCfg', part: 'Gift' },
  CgiUrlCfg: { id: 1018, cfg: 'CgiUrlCfg', part: 'curIsUseInnerConfig' },
  ActivityInletCfg: { id: 1019, cfg: 'TARVOActivityInletConfig', part: 'inlet_config' },
  InsufficientCoinCfg: { id: 1020, cfg: 'TARVOInsufficientCoinConfig', part: 'enter' },
  AnnouncementCfg: { id: 1030, cfg: 'AnnouncementCfg', part: 'announcement_info' },
} as const satisfies Record<string, ConfigTable>;

/** Whether the content of a table has its shape. */
export function isWhole({ part, row }: ConfigTable, content: unknown): boolean {
  if (part !== undefined) return has(content, part);
  if (!Array.isArray(content) || !content.every(isObject)) return false;
  return row === undefined || (content.length > 0 && content.every((each) => has(each, row)));
}

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;
const has = (value: unknown, member: string) => isObject(value) && Reflect.get(value, member) !== undefined;

// Stakes stand in `RoomCfg_167` alone; prices in money are the hosts'.
const { RoomCfg, StoreCfg, ...served } = configTables;

/** The tables that a device gets from the servers. */
export const servedTables: readonly ConfigTable[] = Object.values(served);
