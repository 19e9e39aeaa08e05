import { unzlibSync } from 'fflate';
import { within } from '@/base/within';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import {
  CFG_IS_ZIPPED,
  type CRspGroupCustomizedConfig,
  RET_TYPE,
  type TRspConfigInfoForGroup,
} from '@/protocol/platform/customConfig';
import { type ConfigTable, isWhole, servedTables } from '@/protocol/tables';
import { ConstDefine } from '../const/ConstDefine';
import { LocalManager } from '../storage/LocalManager';

/** What is asked for: the group, and by table id the digest of the copy that is here. */
export interface GroupConfigRequest {
  ReqGroupID: number;
  [tableId: number]: { md5?: number[] };
}

type Reply = InstanceType<typeof CRspGroupCustomizedConfig>;
type Entry = InstanceType<typeof TRspConfigInfoForGroup>;

/** Ms; the connection itself gives a request up after 10000. A request that it dropped is never answered. */
const PATIENCE = 12000;

/** The server's copies, by table id. */
const tables = new Map<number, unknown>();

const log = (text: string) => MirvoFacade.getLogger().info(text);
const md5Key = (table: ConfigTable) => `${table.cfg}_md5`;

/** Downloads the configuration tables and keeps them, with their digests, for the next start. */
export const CustomConfigLoader = {
  /**
   * Brings the tables up to date. Calls back once: 0 when the server answered, its error otherwise,
   * -1 when it could not be asked; and whether a table is another one now. Stored copies can be read from now on.
   */
  loadCfgFromSvr(
    callback: (result: number, hasChanged: boolean) => void,
    groupId: number = ConstDefine.ConfigsGroupID.GroupC,
    wanted: readonly ConfigTable[] = servedTables,
  ): void {
    // What comes too late is not taken either: nobody would hear of a change, and the next answer would hold none.
    const answer = within(
      PATIENCE,
      (result: number, reply?: Reply) => {
        const before = new Map(tables);
        if (reply) takeReply(reply);
        callback(
          result,
          [...tables].some(([id, table]) => before.get(id) !== table),
        );
      },
      () => callback(-1, false),
    );

    const request: GroupConfigRequest = { ReqGroupID: groupId };
    for (const table of wanted) request[table.id] = { md5: readStored(table) };
    try {
      MirvoFacade.getHallManager().queryCustomConfig(request, answer);
    } catch (error) {
      log(`loadCfgFromSvr   exception = ${error}`);
      answer(-1);
    }
  },

  /** The server's copy of a table; absent when there is none. */
  getConfigByKey<Table>(id: number): Table | undefined {
    return (tables.get(id) ?? undefined) as Table | undefined;
  },

  Utf8ArrayToStr,
};

/** Puts the stored copy to use and returns its digest. A damaged copy counts as none and comes anew. */
function readStored(table: ConfigTable): number[] | undefined {
  const content = LocalManager.getJson(table.cfg);
  if (!isWhole(table, content)) return undefined;
  tables.set(table.id, content);
  return LocalManager.getString(md5Key(table))?.split(',').map(Number);
}

function takeReply({ RspGroupConfigInfo, RspGroupConfigFlag }: Reply): void {
  log(`loadCfgFromSvr  RspGroupConfigNum = ${RspGroupConfigInfo.tvalue.length}`);
  RspGroupConfigInfo.tvalue.forEach((entry, index) => {
    const [result, id] = [entry.Ret.tvalue, entry.ID.tvalue];
    const table = servedTables.find((served) => served.id === id);
    const isZipped = ((RspGroupConfigFlag.tvalue[index] ?? 0) & CFG_IS_ZIPPED) !== 0;
    if (result !== RET_TYPE.RT_SUC) log(`loadCfgFromSvr rspConfig.Ret = ${result}   ID = ${id}`);
    else if (table) takeTable(table, entry, isZipped);
  });
}

function takeTable(table: ConfigTable, { Cfg, Md5 }: Entry, compressed: boolean): void {
  const content = Cfg.tvalue;
  if (!compressed && content.length === 0) {
    MirvoFacade.getLogger().error(`Load Config${table.cfg} From Server failed! No data content!`);
    return;
  }
  try {
    const text = compressed ? new TextDecoder().decode(unzlibSync(content)) : Utf8ArrayToStr(content);
    const parsed = JSON.parse(text);
    if (!isWhole(table, parsed)) throw new Error('it has not the shape of that table');
    tables.set(table.id, parsed);
    store(table, text, Array.from(Md5.tvalue));
    log(`loadCfgFromSvr  id = ${table.id}  cfg = ${table.cfg}  length = ${text.length}`);
  } catch (error) {
    MirvoFacade.getLogger().error(`loadCfgFromSvr damaged table ${table.cfg}: ${error}`);
  }
}

/** The digest must never stand beside another text than its own. */
function store(table: ConfigTable, text: string, md5: number[]): void {
  LocalManager.removeString(md5Key(table));
  if (LocalManager.setString(table.cfg, text)) LocalManager.setString(md5Key(table), md5.join(','));
}

/** Text from UTF-8 bytes. What lies beyond the basic plane (four bytes) is left out. */
function Utf8ArrayToStr(bytes: ArrayLike<number>): string {
  let text = '';
  for (let i = 0; i < bytes.length; ) {
    const byte = bytes[i++] as number;
    const next = () => (bytes[i++] as number) & 0x3f;
    if (byte < 0x80) text += String.fromCharCode(byte);
    else if (byte >= 0xc0 && byte < 0xe0) text += String.fromCharCode(((byte & 0x1f) << 6) | next());
    else if (byte >= 0xe0 && byte < 0xf0)
      text += String.fromCharCode(((byte & 0x0f) << 12) | (next() << 6) | next());
  }
  return text;
}
