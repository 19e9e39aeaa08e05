import { beforeEach, expect, test } from 'vitest';
import { FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import '@/models';
import { recruitment, roomContent } from '@/match/rooms/roomContent';
import { noParty } from '@/match/state/PartyModel';
import { PlayerInfoItem } from '@/match/state/PlayerInfoItem';
import { parseLaunch, parseParams } from '@/social/invite/InviteContent';
import { getSource } from '@/social/invite/sources';
import '../harness';

const game = DataModelManager.getModel('GameInfoModel');
const parties = DataModelManager.getModel('PartyModel');

beforeEach(() => {
  Object.assign(game, { roomId: 7, SvrId: 3001 });
  const team = { isTeam: true, owner: 12, room: 8, server: 3002, key: 'a1=' };
  parties.replace({ ...noParty, ...team });
});

test('friends are invited into the room as older games expect it', () => {
  Object.assign(game, { gameType: GameTypes.GT_FriendToPlay });
  parties.replace({ ...noParty, play: FriendRoom.Power2V2, key: '048213' });
  const text = 'source=6&shareRoomid=7&shareSvrId=3001&shareRoomNum=048213&JoinOrCreat=2&subtype=4';
  expect(roomContent()).toBe(text);
  DataModelManager.getModel('PlayerInfoModel').playerInfoItemList = [new PlayerInfoItem(0, 0)];
  expect(recruitment()).toBe(`${text}&playerNum=1`);
});

test('a partner is invited with the key of the team', () => {
  game.gameType = GameTypes.GT_TeamPropsOnline;
  const text = 'source=4&type=3&gameType=16&Owner=12&RoomID=8&ServerID=3002&Token=a1=&subtype=10';
  expect(roomContent()).toBe(text);
  expect(parseParams(text)?.get('Token')).toBe('a1=');
});

test.each([
  ['', null],
  [undefined, null],
  ['a=1&&b=2=3&', { a: '1', b: '2=3' }],
  ['type=1&type=2&Token=x&token=y&alone', { type: '2', Token: 'x', token: 'y', alone: '' }],
])('%j is read as %j', (text, expected) => {
  expect(parseParams(text)).toEqual(expected && new Map(Object.entries(expected)));
});

test.each([
  ['type=4&SrcUin=5', { type: '4', SrcUin: '5' }],
  ['see https://tarvo.example/2v2.html?type=4&SrcUin=5', { type: '4', SrcUin: '5' }],
  ['', {}],
])('the game started with "%s" knows %j', (text, expected) => {
  expect(parseLaunch(text)).toEqual(new Map(Object.entries(expected)));
});

test('an invitation tells the kind of its room', () => {
  const room = {};
  getSource('5', room);
  expect(room).toEqual({ curGameType: 3, isPrivateRoom: true });
  const unknown = {};
  expect([getSource(9, unknown), unknown]).toEqual(['', {}]);
});
