import { expect, it } from 'vitest';
import { CReqUpdateNickProfileMsgPara, FIELD_TYPE } from '@/protocol/lobby/nickProfile';
import { TestPlayer, testServers } from './TestPlayer';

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
