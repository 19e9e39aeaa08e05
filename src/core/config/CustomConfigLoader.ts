import { unzlibSync } from 'fflate';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ConstDefine } from '../const/ConstDefine';
import { LocalManager } from '../storage/LocalManager';
import { after } from '../util/after';
import { type ConfigTable, servedTables } from './tables';

/** What is asked for: the group, and by table id the digest of the copy that is here. */
export interface GroupConfigRequest {
  ReqGroupID: number;
  [tableId: number]: { md5?: number[] };
}

export interface GroupConfigEntry {
  /** 0: new content; 100: the copy here is current; else an error. */
  Ret: number;
  ID: number;
  Md5: ArrayLike<number>;
  Md5Len: number;
  CfgLen: number;
  Cfg: Uint8Array;
}

export interface GroupConfigReply {
  RspGroupConfigNum: number;
  RspGroupConfigInfo: GroupConfigEntry[];
  /** Bit 0: the content of the entry is compressed. */
  RspGroupConfigFlag: number[];
}

/** Seconds; the connection itself gives a request up after 10. A request that it dropped is never answered. */
const PATIENCE = 12;

/** The server's copies, by table id. */
const tables = new Map<number, unknown>();

const log = (text: string) => MirvoFacade.getLogger().info(text);
const md5Key = (table: ConfigTable) => `${table.cfg}_md5`;

/** Downloads the configuration tables and keeps them, with their digests, for the next start. */
export const CustomConfigLoader = {
  /**
   * Brings the tables up to date. Calls back once: 0 when the server answered, its error otherwise,
   * -1 when it could not be asked. Stored copies can be read from now on.
   */
  loadCfgFromSvr(
    callback: (result: number) => void,
    groupId: number = ConstDefine.ConfigsGroupID.GroupC,
    wanted: readonly ConfigTable[] = servedTables,
  ): void {
    let answered = false;
    const answer = (result: number) => {
      if (answered) return;
      answered = true;
      callback(result);
    };
    after(PATIENCE, () => answer(-1));

    const request: GroupConfigRequest = { ReqGroupID: groupId };
    for (const table of wanted) request[table.id] = { md5: readStored(table) };
    try {
      MirvoFacade.getHallManager().queryCustomConfig(request, (result, reply) => {
        if (result === 0) takeReply(reply);
        answer(result);
      });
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
  if (content === null) return undefined;
  tables.set(table.id, content);
  return LocalManager.getString(md5Key(table))?.split(',').map(Number);
}

function takeReply(reply: GroupConfigReply): void {
  log(`loadCfgFromSvr  RspGroupConfigNum = ${reply.RspGroupConfigNum}`);
  reply.RspGroupConfigInfo.forEach((entry, index) => {
    const table = servedTables.find(({ id }) => id === entry.ID);
    if (entry.Ret !== 0) log(`loadCfgFromSvr rspConfig.Ret = ${entry.Ret}   ID = ${entry.ID}`);
    else if (table) takeTable(table, entry, ((reply.RspGroupConfigFlag[index] ?? 0) & 1) === 1);
  });
}

function takeTable(table: ConfigTable, entry: GroupConfigEntry, compressed: boolean): void {
  if (!compressed && !(entry.Cfg?.length && entry.CfgLen > 0)) {
    MirvoFacade.getLogger().error(`Load Config${table.cfg} From Server failed! No data content!`);
    return;
  }
  try {
    const text = compressed ? new TextDecoder().decode(unzlibSync(entry.Cfg)) : Utf8ArrayToStr(entry.Cfg);
    tables.set(table.id, JSON.parse(text));
    store(table, text, Array.from(entry.Md5).slice(0, entry.Md5Len));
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
