import { expect, it, test } from 'vitest';
import { nameFrom } from '@/base/names';
import * as svr from '@/protocol/gamesvr';
import { CReqReportMsgPara } from '@/protocol/lobby/common';
import { CReqFetchFriendListMsgPara } from '@/protocol/lobby/friends';
import { CReqUpdateNickProfileMsgPara, FIELD_TYPE } from '@/protocol/lobby/nickProfile';
import { CReqReportGameScoreMsgPara, STATIS_KINDS } from '@/protocol/lobby/personalInfo';
import { msgid } from '@/protocol/msgid';
import { CNotifyLogin, CReportClientInfo, TPlayerInfoTLV } from '@/protocol/platform/appStatus';
import {
  CReqGenerateDate,
  CReqQueryDateByDateStr,
  CRspGenerateDate,
  CRspQueryDateByDateStr,
} from '@/protocol/platform/dateSvr';
import { noteHostPlayer } from '../../server/http/hosts';
import { TablePlayer } from './TablePlayer';
import { TestPlayer, testServers } from './TestPlayer';
import { letSpeak, worldLine } from './worldLine';

it.each([
  ['img_avatar_indian_man_1', true],
  ['https://platform-lookaside.fbsbx.com/platform/profilepic/?asid=1', true],
  ['https://lh3.googleusercontent.com/a/photo=s96-c', true],
  ['http://graph.facebook.com/1/picture', false],
  ['https://evilfbsbx.com/picture', false],
  ['https://fbsbx.com.example/picture', false],
  ['//example.com/picture', false],
  ['data:image/png;base64,AAAA', false],
])('shows others no portrait from anywhere: %s', (FieldValue, isTaken) => {
  const { servers } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const Field = [{ FieldType: FIELD_TYPE.FIELD_TYPE_CUSTOM_PROFILE, FieldValue }];
  const ask = new CReqUpdateNickProfileMsgPara().fill({ Field });
  const { CustomProfile } = ann.ask(ask.msgid, ask, CReqUpdateNickProfileMsgPara.answer);
  expect(CustomProfile.tvalue).toBe(isTaken ? FieldValue : '');
});

it('shows others no half letter of a long name', () => {
  const { servers } = testServers();
  const names = ['लक्ष्मीनारायण वेंकटरामणन', '👩‍🚀'.repeat(30), 'x'.repeat(60)].map((FieldValue) => {
    const ann = new TablePlayer(servers, FieldValue).connect('/hall');
    const Field = [{ FieldType: FIELD_TYPE.FIELD_TYPE_PLAT_NICK, FieldValue }];
    const ask = new CReqUpdateNickProfileMsgPara().fill({ Field });
    const { PlatNick } = ann.ask(ask.msgid, ask, CReqUpdateNickProfileMsgPara.answer);
    return [PlatNick.tvalue, ann.enter(1452).card?.Nick.tvalue];
  });
  expect(names).toEqual([
    ['लक्ष्मीनारायण वेंकटरामणन', 'लक्ष्मीनारायण वेंकटराम'],
    ['👩‍🚀'.repeat(8), '👩‍🚀'.repeat(4)],
    ['x'.repeat(60), 'x'.repeat(60)],
  ]);
});

test.each([
  ['of two lines', 'Rahul\nKumar'],
  ['that turns what follows', '\u202eRahul'],
  ['without end', 'Rahul '.repeat(60)],
])('a name %s that a host or a game tells is shown to others as one that a player has typed', (_, told) => {
  const { servers } = testServers();
  const ben = new TestPlayer(servers, 'ben').connect('/hall');
  noteHostPlayer(servers, ben.uin, { kind: 'google', name: told });
  const open = new CReqGenerateDate().fill({
    SceneID: 22452,
    NickName: told,
    Reserve: [1, 2, 0xf4, 1, 0, 0],
  });
  const { DateStr } = ben.ask(msgid.ID_C2S_GENERATE_DATE, open, CRspGenerateDate).DateInfo;
  const look = new CReqQueryDateByDateStr().fill({ DateStr: DateStr.tvalue });
  const room = ben.ask(msgid.ID_C2S_QUERY_DATE_BY_ID, look, CRspQueryDateByDateStr);
  for (const name of [servers.accounts.get(ben.uin)?.hostName ?? '', room.CreaterNickName.tvalue]) {
    expect([name, name.length <= 60]).toEqual([nameFrom(name), true]);
    expect(name).toMatch(/^Rahul/);
  }
});

it('counts a game against the computer once, also when its report comes again', () => {
  const { servers } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const report = (...times: number[]) => {
    const ScoreInfo = times.map((Reserve0) => ({ Result: 1, PlayerNum: 2, FinishNum: 4, Reserve0 }));
    const ask = new CReqReportGameScoreMsgPara().fill({ ScoreInfo });
    ann.ask(ask.msgid, ask, CReqReportGameScoreMsgPara.answer);
  };
  report(1, 2);
  report(1, 2, 3);
  const computer = servers.accounts.get(ann.uin)?.statistics.kinds[STATIS_KINDS.indexOf('Computer')];
  expect(computer).toEqual({ won: 3, lost: 0 });
});

it('keeps complaints about players for the operator, a few a day', () => {
  const { servers, kept, lines } = testServers();
  const [ann, ben] = ['ann', 'ben'].map((name) => new TestPlayer(servers, name).connect('/hall'));
  const complain = (ReportedUin = 0, ReportedNick = 'Ben') => {
    const ask = new CReqReportMsgPara().fill({ ReportedUin, ReportedNick, Reason: 'Cheating' });
    return ann?.ask(ask.msgid, ask, CReqReportMsgPara.answer).ResultID.tvalue;
  };
  expect([complain(ben?.uin), complain(1)]).toEqual([0, -1]);
  expect(kept).toEqual({
    [`complaint-of-${ann?.uin}-about-${ben?.uin}`]: expect.stringMatching(/"Ben": Cheating$/),
  });
  complain(ben?.uin, 'Ben": \n2027-01-15 error \u009b2J');
  expect(lines.at(-1)).toMatch(/"Ben\\": \\n2027-01-15 error {2}2J": Cheating$/);
  expect(Array.from({ length: 20 }, () => complain(ben?.uin)).at(-1)).toBe(-1);
});

it('shows friends who can be invited first, and each once, also who comes while the list is read', () => {
  const { servers } = testServers();
  const { accounts } = servers;
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const friends = Array.from({ length: 60 }, (_, i) => accounts.create(8, `friend ${i}`).uin);
  const join = (name: string) => {
    const friend = new TestPlayer(servers, name);
    friends.push(friend.uin);
    return friend;
  };
  const [late, playing, there] = [join('late'), new TablePlayer(servers, 'playing'), join('there')];
  friends.push(playing.uin);
  accounts.change([ann.uin], (account) => Object.assign(account, { friends }));
  const come = (friend: TestPlayer) => friend.connect('/hall').send(CNotifyLogin.MsgID, new CNotifyLogin());
  come(there);
  come(playing);
  playing.enter(1452).sitDown();
  const page = (StartIndex: number) => {
    const ask = new CReqFetchFriendListMsgPara().fill({ FriendType: 2, StartIndex, FetchNum: 50 });
    const { Friend } = ann.ask(ask.msgid, ask, CReqFetchFriendListMsgPara.answer);
    return Friend.tvalue.map(({ Uin }) => Uin.tvalue);
  };
  const first = page(0);
  expect(first.slice(0, 3)).toEqual([there.uin, playing.uin, friends[0]]);
  come(late);
  expect([...first, ...page(50)].sort()).toEqual([...friends].sort());
  expect(page(0).slice(0, 2)).toEqual([late.uin, there.uin]);
});

it('has what somebody has said to all in the complaints about him, and nowhere else', () => {
  const { servers, clock, kept, lines } = testServers();
  const [ben] = ['ben', 'cem'].map((name) => new TablePlayer(servers, name).enter(1452).sitDown());
  for (let i = 0; i < 12; i++) {
    const words = { Type: svr.TALK_TYPE.ETT_TEXT, Msg: `00000000000loser\n${i}` };
    ben?.send(svr.MSGID_C2S_BZQ_TALKONTABLE, new svr.CRequestTalkOnTableBZQ().fill(words));
    clock.advance(3000);
  }
  const inLobby = (name: string) => new TestPlayer(servers, name).connect('/hall');
  const line = worldLine('all of you');
  letSpeak(servers, ben?.uin ?? 0);
  inLobby('ben').send(line.msgid, line);
  const ask = new CReqReportMsgPara().fill({ ReportedUin: ben?.uin, Reason: 'Rude words' });
  inLobby('ann').send(ask.msgid, ask);
  const [, ...said] = Object.values(kept).join().split('\n');
  const expected = [3, 4, 5, 6, 7, 8, 9, 10, 11].map((i) => `loser ${i}`);
  expect(said.map((line) => line.slice(25))).toEqual([...expected, 'all of you']);
  expect(lines.filter((line) => /loser|all of you/.test(line))).toEqual([]);
});

it('tells the operator what a report is about, also when its device is damaged', () => {
  const { servers, lines, errors } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const device = new TPlayerInfoTLV().fill({ OpenID: 'ann', SNSType: 1_000_008, SNSSubType: 31 });
  const bytes = device.serializeToByteArray();
  for (const info of [bytes, bytes.slice(0, 9)]) {
    const report = new CReportClientInfo().fill({
      M_ucClinetDetailInfo: info,
      SNSFLowReportStr: [{ ReportStr: '2.2.8' }],
    });
    ann.send(msgid.ID_C2S_REPORT_CLIENT_INFO, report);
  }
  expect(lines.filter((line) => line.includes('2.2.8'))).toEqual([
    `report 1000008 31 of player ${ann.uin}: ["2.2.8"]`,
    `report 0 0 of player ${ann.uin}: ["2.2.8"]`,
  ]);
  expect(errors).toEqual([]);
});
