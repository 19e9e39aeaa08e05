import { mirvo } from '../head/mirvo';
import { QvMath } from '../util/QvMath';
import { QvBaseStorage, StorageType } from './QvBaseStorage';
import { CONFIG_PARSE_TYPE, type ConfigParseType, safeParseByConfigType } from './QvParser';

/** Numbers of the documents on the directory server. */
export const QvStuffID = {
  DSI_FrontServer: 11,
  DSI_Game: 12,
  DSI_BaseControl: 14,
  DSI_DirServer: 15,
  DSI_HALLDOWNINFO: 17,
  DSI_PrimaryText: 21,
  DSI_NewPrimaryText: 22,
  DSI_NewSecondText: 24,
  DSI_BaseRoomTree: 31,
  DSI_OnlineTree: 32,
  DSI_DirSubTree: 33,
  DSI_ISO_OnlineTree: 35,
  DSI_RoomPath: 51,
  DSI_DownloadText: 52,
  DSI_SimpleAllAppInfo: 54,
  DSI_DetailAppInfo: 55,
  DSI_AppOnline: 56,
  DSI_RecommandAppList: 57,
  DSI_BasicAppInfo: 58,
  DSI_RankAppInfo: 59,
  DSI_AppIDMapGameID: 60,
  DSI_CenterFile: 61,
  DSI_OnlineFile: 62,
  DSI_GameCfg: 200,
  DSI_APP_MainSvrList: 400,
  DSI_IOS_MainSveList: 501,
  DSI_IOS_PrivateCfg: 502,
  DSI_SCENE_INFO: 603,
  DSI_MIRVOJS_CFG: 651,
} as const;

/** A configuration carries the digest under which the directory server knows it. */
export interface ConfigObject {
  MirvoOriginMD5?: string;
}

/** Settings that start from a built-in object and that the directory server may replace. */
export class QvConfigFile<Config extends ConfigObject> extends QvBaseStorage<Config> {
  constructor(
    name: string,
    private readonly stuffID: number,
    private readonly defaultObject: Config,
    /** The built-in object is always used, nothing is stored. */
    readonly isUseOriginalConfig = false,
    private readonly parseType: ConfigParseType = CONFIG_PARSE_TYPE.json,
  ) {
    super(name, StorageType.compressedLocalStorage);
  }

  /** A digest that no content has: the directory server then sends the file. */
  static getRandomMD5(): string {
    return QvMath.getRandomHexString(32);
  }

  override toString(): string {
    return `StuffID-${this.stuffID}-${this.name}${this.isUseOriginalConfig ? '-local' : ''}`;
  }

  getStuffID(): number {
    return this.stuffID;
  }

  /** The digest of the content in memory. */
  getMd5(): string {
    return this.object?.MirvoOriginMD5 ?? '';
  }

  init(): void {
    if (!this.isUseOriginalConfig && this.load()) return;
    this.object = this.defaultObject;
    if (this.isUseOriginalConfig) return;
    this.sync();
    mirvo.logger.info(`not found local config, sync default config ${this}`);
  }

  /** Takes up what `updateFile` has stored. */
  reload(): void {
    if (!this.isUseOriginalConfig) this.load();
    mirvo.logger.info(`reload config for ${this}`);
  }

  /** Stores new content for the next `reload`; false when it cannot be read. */
  updateFile(content: string, newMd5: string): boolean {
    mirvo.logger.info(`update ${this.name}, stuffid ${this.stuffID}, newMd5 ${newMd5}, with new content`);
    const config = safeParseByConfigType(this.parseType, content);
    if (typeof config !== 'object' || config === null) {
      mirvo.logger.error(`fail to parse new content for ${this}`);
      return false;
    }
    this.save({ ...(config as Config), MirvoOriginMD5: newMd5 });
    mirvo.logger.info(`update file but wait for next time to reload object for ${this.name}`);
    return true;
  }
}
