import { fixedHex, i16, i32, list, record, text, u32 } from '@/records';

/** What a hello tells about the client, piece by piece. */
export const CLIENT_INFO = {
  OPENID: 2,
  LOGIN_TIME: 20,
  TIME: 21,
  LOG_FILE_SIZE: 22,
  LOG_LEVEL: 23,
} as const;

/** The member that holds the value of a piece, by its kind. */
const valueMembers: Record<number, string> = {
  [CLIENT_INFO.OPENID]: 'szOpenID',
  [CLIENT_INFO.LOGIN_TIME]: 'iLoginTime',
  [CLIENT_INFO.TIME]: 'iTime',
  [CLIENT_INFO.LOG_FILE_SIZE]: 'iLogFileSize',
  [CLIENT_INFO.LOG_LEVEL]: 'iLogLevel',
};

/**
 * One piece. Only the members of its kind are written, while its size counts all of them: the log service
 * expects the frame to be that long, with zeros at its end.
 */
export const TClientInfo = record(
  'TClientInfo',
  {
    ClientInfoType: i16,
    /** The log service expects 2, although the value takes 4 bytes. */
    Lenth: i16(2),
    szOpenID: text(2, 128),
    iLoginTime: u32,
    iTime: u32,
    iLogFileSize: i32,
    iLogLevel: i32,
  },
  {
    encodeToBuffer(buffer, position) {
      const kind = this.ClientInfoType.tvalue;
      const members = ['ClientInfoType', kind !== CLIENT_INFO.OPENID && 'Lenth', valueMembers[kind]];
      const written = this.layout.fields.filter(({ name }) => members.includes(name));
      return written.reduce((at, field) => field.encodeToBuffer(this.fieldValues, buffer, at), position);
    },
    toString(indent?: number) {
      const members = ['ClientInfoType', valueMembers[this.ClientInfoType.tvalue]];
      const shown = this.layout.fields.filter(({ name }) => members.includes(name));
      return shown.map((field) => field.dump(this.fieldValues, indent ?? 0)).join('\n');
    },
  },
);

/** Says who is there. */
export const CNotifyHello = record('CNotifyHello', {
  m_unUin: u32,
  m_iAccountType: i32,
  m_iAppID: i32,
  m_uiClientType: u32,
  m_uiVersion: u32,
  /** Of the log configuration; the client keeps none. */
  m_szConfigMD5: fixedHex(16),
  m_iReserver: i32,
  m_shClinetDetailInfo: list(() => TClientInfo, 2, 16),
});

/** A log configuration. */
export const CNotifyCmdCfg = record('CNotifyCmdCfg', {
  m_unUin: u32,
  m_iAccountType: i32,
  m_iAppID: i32,
  m_uiStartTime: u32,
  m_uiEndTime: u32,
  m_uiFileMaxSize: u32,
  m_iReserver: i32,
  m_ucOpenID: text(2, 128),
  m_szConfigMD5: fixedHex(16),
  m_ucCfg: text(2, 16384),
});
