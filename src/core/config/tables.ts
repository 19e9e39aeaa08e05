import { ConstDefine } from '../const/ConstDefine';

/** A numbered table; `cfg` names its shipped file under "config/" and its stored copy. */
export interface ConfigTable {
  readonly id: number;
  readonly cfg: string;
}

const { StoreCfg, ...served } = ConstDefine.ConfigsType;

/** The tables that the server holds too. */
export const servedTables: readonly ConfigTable[] = Object.values(served);
