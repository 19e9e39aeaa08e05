import protobuf from 'protobufjs';
import { i16, i32, i64, list, QvBuffer, QvProtocol, record, text, u32 } from '@/records';
import { type Figure, medianOf } from '../figures';

const ROUNDS = 20_000;
const ITEMS = 20;

const TItem = record('TItem', { ItemID: i32, Kind: i16, Num: i32, ExpireTime: u32, State: i32 });

const CRspPlayer = record('CRspPlayer', {
  Uin: u32,
  Result: i32,
  GameID: i16,
  Level: i32,
  Exp: i32,
  Bean: i64,
  Gem: i32,
  TotalGame: i32,
  WinGame: i32,
  Streak: i16,
  Title: i32,
  Medal: i32,
  Country: i16,
  Age: i16,
  Gender: i16,
  LoginTime: u32,
  ServerTime: u32,
  NickLen: i16,
  Nick: text('NickLen', 64),
  HeadUrlLen: i16,
  HeadUrl: text('HeadUrlLen', 256),
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', 128),
  NoticeLen: i16,
  Notice: text('NoticeLen', 256),
  SkinID: i32,
  BubbleID: i32,
  Flags: u32,
  ItemNum: i16,
  Item: list(() => TItem, 'ItemNum', 100),
});

/** The same content; this format brings its own counts and lengths. */
const otherFormat = protobuf.parse(
  `syntax = "proto3";
  message Item { int32 ItemID = 1; int32 Kind = 2; int32 Num = 3; uint32 ExpireTime = 4; int32 State = 5; }
  message Reply {
    uint32 Uin = 1; int32 Result = 2; int32 GameID = 3; int32 Level = 4; int32 Exp = 5; int64 Bean = 6;
    int32 Gem = 7; int32 TotalGame = 8; int32 WinGame = 9; int32 Streak = 10; int32 Title = 11;
    int32 Medal = 12; int32 Country = 13; int32 Age = 14; int32 Gender = 15; uint32 LoginTime = 16;
    uint32 ServerTime = 17; string Nick = 18; string HeadUrl = 19; string OpenID = 20; string Notice = 21;
    int32 SkinID = 22; int32 BubbleID = 23; uint32 Flags = 24; repeated Item Item = 25;
  }`,
  { keepCase: true },
).root;

const player = {
  Uin: 4_000_123_456,
  Result: 0,
  GameID: 452,
  Level: 37,
  Exp: 128_400,
  Bean: 123_456_789_012,
  Gem: 1250,
  TotalGame: 2210,
  WinGame: 987,
  Streak: 4,
  Title: 12,
  Medal: 3,
  Country: 91,
  Age: 27,
  Gender: 77,
  LoginTime: 1_710_493_500,
  ServerTime: 1_710_493_503,
  Nick: 'Zoé la Chanceuse',
  HeadUrl: 'https://images.example.com/avatar/4000123456.png',
  OpenID: '5f2b6c7d8e9f0a1b2c3d4e5f6a7b8c9d',
  Notice: 'Win three games today and open the lucky box!',
  SkinID: 452_041_001,
  BubbleID: 452_041_017,
  Flags: 0xf000_0001,
};
const items = Array.from({ length: ITEMS }, (_, i) => ({
  ItemID: 452_041_000 + i,
  Kind: i % 4,
  Num: i * 3,
  ExpireTime: 1_710_493_500 + i,
  State: i % 2,
}));

/** What a server's typical reply costs beside a widely used format. */
export default async function measureCodec(): Promise<Figure[]> {
  const reply = new CRspPlayer().fill({ ...player, Item: items.map((item) => new TItem().fill(item)) });
  const ours = await perSecond(() => {
    const bytes = QvProtocol.encodeQvProtocols(reply);
    new CRspPlayer().decodeFromBuffer(new QvBuffer(bytes), 0);
  });

  const Reply = otherFormat.lookupType('Reply');
  const otherReply = Reply.fromObject({ ...player, Item: items });
  const theirs = await perSecond(() => {
    Reply.decode(Reply.encode(otherReply).finish());
  });
  return [
    { name: 'replies of 30 fields and 20 structures, written and read a second', value: ours },
    { name: 'the same with protobufjs', value: theirs },
  ];
}

function perSecond(work: () => void): Promise<number> {
  return medianOf(9, () => {
    const start = performance.now();
    for (let round = 0; round < ROUNDS; round++) work();
    return (ROUNDS * 1000) / (performance.now() - start);
  });
}
