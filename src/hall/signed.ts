import type { QvPlayer } from '@/mirvo/core/QvPlayer';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { QvStruct, Value } from '@/records';

/** What requests call the members of the player's identity. */
const names: { readonly [field: string]: keyof QvPlayer } = {
  Uin: 'uin',
  GameUin: 'uin',
  OpenID: 'openid',
  AccountType: 'accounttype',
  ClientType: 'clienttype',
  /** The spelling of the configuration service. */
  ClieneType: 'clienttype',
  /** That of the service for rooms of friends. */
  PlatID: 'clienttype',
  GameID: 'gameid',
  AccessToken: 'accesstoken',
  InnerToken: 'accesstoken',
  OpenKey: 'accesstoken',
  PayToken: 'paytoken',
  PfKey: 'pfkey',
  Pf: 'pf',
};

/** Who plays. The login fills this record, so read it when you need it. */
export function getPlayerInfo(): QvPlayer {
  return MirvoFacade.getCore().getSelfInfoData();
}

/** Writes the player into the fields of a record that are there for him. */
export function signed<Made extends QvStruct>(record: Made): Made {
  const player = getPlayerInfo();
  for (const { name } of record.layout.fields) {
    const member = names[name];
    if (member) (Reflect.get(record, name) as Value<unknown>).tvalue = player[member];
  }
  return record;
}
