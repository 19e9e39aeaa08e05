import { msgid } from '@/protocol/msgid';
import {
  CReqAppDirStuffPara,
  CRspAppDirStuffPara,
  EStuffTLVType,
  enDirStuffFlag,
  type QvDirStuffInfo,
  QvDirStuffStamp,
  TStuffTLV,
} from '@/protocol/platform/appDir';
import { md5 } from '@/records/digests';
import { svrtype } from '@/records/svrtype';
import { QvResult, QvRetSpecial } from '../const/result';
import type { Done } from '../core/operations';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import { type ConfigObject, QvConfigFile } from '../storage/QvConfigFile';
import type { QvHallManager } from './QvHallManager';
import { StuffStore } from './stuffStore';

type StuffInfo = InstanceType<typeof QvDirStuffInfo>;
type ConfigFile = QvConfigFile<ConfigObject>;

const store = new StuffStore();

/** Asks the directory server for a document, unless it is the one of that digest. */
export function updateConfigFile(
  hall: QvHallManager,
  stuffId: number,
  digest: string,
  done?: Done<StuffInfo>,
  isGBK = false,
): number {
  mirvo.logger.info('request appdir, stuffid %d, md5str %s', stuffId, digest);
  const { uin, gameid, clienttype } = hall.playerInfo;
  const stamp = new QvDirStuffStamp().fill({
    StuffID: stuffId,
    StuffFlag: enDirStuffFlag.DSF_GetIfUnequal,
    StuffVersion: 1,
    StuffSubID: [gameid],
    StuffHash: digest,
  });
  const item = new TStuffTLV().fill({
    TLVType: EStuffTLVType.EEIT_STUFF_STAMP,
    TLVBuffer: stamp.serializeToByteArray(),
  });
  const request = new CReqAppDirStuffPara().fill({
    Uin: uin,
    Time: Math.floor(platform.now() / 1000),
    StuffTLV: [item],
    Client: clienttype,
  });
  const reply = new CRspAppDirStuffPara();
  reply.decodeQvDirStuffInfo.isGBK = isGBK;
  hall.sendRequest(msgid.ID_C2S_NORMALSTUFF, svrtype.FE_APPDIRSVR, request, reply, (result) => {
    const refusal = reply.ResultID.tvalue;
    if (result !== 0) done?.(result);
    else if (refusal === 0) done?.(0, reply.decodeQvDirStuffInfo);
    else {
      mirvo.logger.warn(`fail to query appdir, result: ${refusal}`);
      done?.(QvResult.QvRetAppdirOffset + refusal);
    }
  });
  return 0;
}

/** Gives the text of a document: the newest one, or the stored one when the server cannot be asked. */
export function updateConfigFilewithMd5Cache(
  hall: QvHallManager,
  stuffId: number,
  force: boolean,
  done?: Done<string>,
  isGBK = false,
): void {
  void store.getStuffMd5(stuffId, force).then((digest) => {
    const answered = async (result: number, info?: StuffInfo) => {
      if (result === 0 && info?.originTextString) {
        const text = info.originTextString;
        await store
          .write(stuffId, text, info.newMd5)
          .catch((error) => mirvo.logger.error(`document ${stuffId} was not stored: ${error}`));
        done?.(0, text);
        return;
      }
      const stored = await store.read(stuffId);
      if (stored !== undefined) done?.(0, stored);
      // The server has sent nothing new, but the text is lost.
      else if (result === 0 && !force) updateConfigFilewithMd5Cache(hall, stuffId, true, done, isGBK);
      else done?.(-1);
    };
    updateConfigFile(hall, stuffId, digest, answered, isGBK);
  });
}

/** Stores a document that came another way. Gives its id, or what went wrong. */
export function refreshConfig(_hall: QvHallManager, stuffId: number, text: string, done?: Done): void {
  store.write(stuffId, text, md5(text)).then(
    () => done?.(0, stuffId),
    async (error) => {
      await store.clear();
      done?.(0, error);
    },
  );
}

export function getConfigByStuffidAsync(
  _hall: QvHallManager,
  stuffId: number,
  done: (text?: string) => void,
): void {
  void store.read(stuffId).then(done);
}

export function removeStuffCache(_hall: QvHallManager, stuffId: number, done?: Done): void {
  void store.remove(stuffId).then(() => done?.(0));
}

/** Brings a configuration file up to date. */
export function updateConfigObject(
  hall: QvHallManager,
  file: ConfigFile,
  done?: Done,
  force = false,
  isGBK = false,
): void {
  mirvo.logger.info(`get ready to update file ${file.name}`);
  const digest = force ? QvConfigFile.getRandomMD5() : file.getMd5();
  const answered = (result: number, info?: StuffInfo) => {
    if (result !== 0) {
      mirvo.logger.error(`fail to updateConfigFile for ret: ${result}`);
      done?.(result);
      return;
    }
    if (info?.isContainFile) file.updateFile(info.originTextString, info.newMd5);
    else mirvo.logger.info(`${file.name} is up to date`);
    done?.(0, { struffid: file.getStuffID(), filename: file.name, cfgobj: file });
  };
  updateConfigFile(hall, file.getStuffID(), digest, answered, isGBK);
}

/** Brings several up to date; tells when the first and when the last one is done. */
export function updateConfigObjects(
  hall: QvHallManager,
  files: readonly ConfigFile[] | Record<string, ConfigFile>,
  done?: Done,
  force = false,
): number {
  const all = Object.values(files);
  let pending = all.length;
  const next = () => {
    pending--;
    if (pending === all.length - 1) done?.(QvRetSpecial.AppdirFirstRspIsReceived);
    if (pending === 0) done?.(QvRetSpecial.AppdirAllRspIsReceivedOrTimeout);
  };
  for (const file of all) {
    if (force || !file.isUseOriginalConfig) updateConfigObject(hall, file, next, force);
    else {
      mirvo.logger.info(`${file.name} keeps what is built in`);
      next();
    }
  }
  return 0;
}
