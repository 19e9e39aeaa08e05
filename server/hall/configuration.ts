/*
 * Compares the digest that a client holds of each table it asks for with the server's own, and
 * sends the zipped table only where they differ. All tables of one answer share a budget of bytes,
 * so the order of asking decides which of them fit.
 */
import { msgid } from '@/protocol/msgid';
import {
  CFG_IS_ZIPPED,
  CReqGroupCustomizedConfig,
  CRspGroupCustomizedConfig,
  PROTO_MAX_CONFIG_NUM_IN_ONE_GROUP,
  RET_TYPE,
} from '@/protocol/platform/customConfig';
import { QvByteArrayToHexStr } from '@/records/codec';
import { MOST_BYTES } from '../config/ConfigTables';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';

/** Sends the configuration tables that a client lacks. */
export function serveConfiguration({ hall, tables, clock }: Servers): void {
  hall.serve(msgid.ID_C2S_GROUP_CONFIG, CReqGroupCustomizedConfig, (ask) => {
    let left = MOST_BYTES;
    const asked = ask.ReqGroupConfigInfo.tvalue.slice(0, PROTO_MAX_CONFIG_NUM_IN_ONE_GROUP);
    const rows = asked.map(({ ID, Md5 }) => {
      const table = tables.serve(ID.tvalue);
      const row = { ID: ID.tvalue, length: 0 };
      if (!table) return { ...row, Ret: RET_TYPE.RT_ERR };
      // Checked before the budget, so a table that the client already has costs nothing and is
      // confirmed even when no bytes are left.
      if (QvByteArrayToHexStr(table.digest) === Md5.tvalue) return { ...row, Ret: RET_TYPE.RT_SAME_MD5 };
      // What does not fit comes with the next login.
      if (table.zipped.length > left) return { ...row, Ret: RET_TYPE.RT_ERR };
      // With 100 bytes left, tables of 60, 50 and 30 go like this: the first is sent, the second
      // refused, and the third still fits and leaves 10.
      left -= table.zipped.length;
      return { ...row, Ret: RET_TYPE.RT_SUC, length: table.length, Md5: table.digest, Cfg: table.zipped };
    });
    // The three lists belong together by index, so refused and unchanged tables keep their row,
    // with length 0 and no zip flag.
    return new CRspGroupCustomizedConfig().fill({
      Ret: 0,
      SystemTime: secondsOf(clock),
      RspGroupID: ask.ReqGroupID.tvalue,
      RspGroupConfigInfo: rows.map(({ length, ...info }) => info),
      RspGroupConfigFlag: rows.map(({ length }) => (length > 0 ? CFG_IS_ZIPPED : 0)),
      RspGroupConfigOriLen: rows.map(({ length }) => length),
    });
  });
}
