// What stands before every message on a gateway link: frame head, message head and length of the body. The
// message head and what follows it may be enciphered as one.
import { bytes, i16, i32, type QvStruct, record, u8, u16, u32 } from '@/records';
import type { Field } from '@/records/fields/Field';

export const MSG_CSHEAD_MAXOPT_LEN = 127;
export const MAX_EXTEND_INFO_LEN = 1024;
export const MAX_ROUTEKEY_LEN = 128;
export const MAX_ERR_STRING_LENGTH = 128;

/** What a message is, in its head. A request is answered under its own message id. */
export const msgtype = { Request: 0, Response: 1, Notify: 2, Ack: 3, Internal: 4 } as const;

/** The kind of account, as told to the servers. */
export const ACCOUNT_TYPE = {
  zuli: 0,
  pelm: 1,
  openid: 2,
  tourist: 3,
  /** A Zuli account under a substitute user number. */
  fakeuin: 4,
  facebook: 7,
  ovra: 8,
} as const;

export const BookRouteType = { EBRT_NONE_BOOK_ROUTE: 0, EBRT_SVRTYPE_SVRID_BOOK_ROUTE: 1 } as const;
export const CryptoAlgorithmType = { NONE: 0, TEA: 1 } as const;
export const FerrinAuthLoginType = {
  LoingTypeNone: 0,
  LoginTypePelm: 1,
  LoginTypeZuli_OpenId: 2,
  LoginTypePelmGuest: 3,
  LoginTypeZuli_PC: 4,
} as const;
/** What `Option` holds: the ticket of the player's login. */
export const SIGType = { BRIMOGAME: 1 } as const;
export const DialogIDType = { NONE: -1, PELM: -3, ZULI_Openid: -3, PELM_Guest: -3, ZULI_Pc: -4 } as const;

/** Always sent in clear. */
export class CSHead extends record('CSHead', {
  /** Bytes of the whole frame. */
  TotalLength: i16,
  Ver: i16,
  /** A reply carries the number of its request, a notice 0. */
  Seq: i32,
  DialogID: i16,
  Uin: u32,
  /** Bits 0 and 1 the cipher, 2 and 3 the compression, 4 whether there is a ticket, 5 the TLV flag. */
  BodyFlag: u8,
  Option: bytes(1, MSG_CSHEAD_MAXOPT_LEN),
}) {
  static getDialogIDByAccountType(accountType: number): number {
    const open: number[] = [ACCOUNT_TYPE.pelm, ACCOUNT_TYPE.openid];
    return open.includes(accountType) ? DialogIDType.PELM : DialogIDType.ZULI_Pc;
  }

  getCryptoAlgorithm(): number {
    return this.#flag(0, 2);
  }

  setCryptoAlgorithm(algorithm: number): void {
    this.#setFlag(0, 2, algorithm);
  }

  setCompressAlgorithm(algorithm: number): void {
    this.#setFlag(2, 2, algorithm);
  }

  getSigType(): number {
    return this.#flag(4, 1);
  }

  setSigType(type: number): void {
    this.#setFlag(4, 1, type);
  }

  setTLVFlag(flag: number): void {
    this.#setFlag(5, 1, flag);
  }

  #flag(first: number, bits: number): number {
    return (this.BodyFlag.tvalue >> first) & ((1 << bits) - 1);
  }

  #setFlag(first: number, bits: number, value: number): void {
    const mask = (1 << bits) - 1;
    const rest = this.BodyFlag.tvalue & ~(mask << first);
    this.BodyFlag.tvalue = rest | ((value & mask) << first);
  }
}

export const MsgHead = record('MsgHead', {
  MsgID: u16,
  /** One of `msgtype`. */
  MsgType: i16,
  MsgSeq: i32,
  SrcFE: u8,
  /** The kind of server, one of `svrtype`, cut to a byte. */
  DstFE: u8,
  SrcID: i16,
  DstID: i16,
});

/** Bytes of what follows, with these two. */
export const QvLen = record('QvLen', { Len: u16 });

export const DstSvrRouteKey = record('DstSvrRouteKey', { SvrType: i16, SvrID: i16 });
export const BookRouteInfo = record('BookRouteInfo', { SvrType: i16, SvrID: i16 });

/** The fields in use: only a route by server names one. */
function inUse({ layout, RouteType }: QvStruct & { RouteType: { tvalue: number } }): readonly Field[] {
  if (RouteType.tvalue === BookRouteType.EBRT_SVRTYPE_SVRID_BOOK_ROUTE) return layout.fields;
  return layout.fields.filter(({ name }) => name !== 'SvrType' && name !== 'SvrID');
}

/** Binds a link to one game server. */
export const ReqBookRouter = record(
  'ReqBookRouter',
  { Uin: u32, Time: u32, RouteType: u16, RouteInfoLen: i16, SvrType: i16, SvrID: i16 },
  {
    getCurrentSize() {
      return inUse(this).reduce((size, field) => size + field.getCurrentSize(this.fieldValues), 0);
    },
    encodeToBuffer(buffer, position) {
      const fields = inUse(this);
      this.RouteInfoLen.tvalue = fields.length === this.layout.fields.length ? 4 : 0;
      return fields.reduce((at, field) => field.encodeToBuffer(this.fieldValues, buffer, at), position);
    },
  },
);

export const RspBookRouter = record(
  'RspBookRouter',
  {
    ResultID: i32,
    RouteType: u16,
    RouteInfoLen: u16,
    SvrType: i16,
    SvrID: i16,
    ExtendInfo: bytes(2, MAX_EXTEND_INFO_LEN),
  },
  {
    getCurrentSize() {
      return inUse(this).reduce((size, field) => size + field.getCurrentSize(this.fieldValues), 0);
    },
    encodeToBuffer(buffer, position) {
      return inUse(this).reduce((at, field) => field.encodeToBuffer(this.fieldValues, buffer, at), position);
    },
    decodeFromBuffer(buffer, position) {
      this.qvReset();
      let at = position;
      for (const field of this.layout.fields) {
        if (inUse(this).includes(field)) at = field.decodeFromBuffer(this.fieldValues, buffer, at);
      }
      return at;
    },
  },
);
