import { DataModelManager } from '@/core/model/DataModelManager';
import type { GameCounts, PersonalInfoSummary } from '@/core/session/PersonalInfoModel';
import { byteToString, stringToByte } from '@/core/util/bytes';
import {
  CReqUpdateNickProfileMsgPara,
  type CRspUpdateNickProfileMsgPara,
  FIELD_TYPE,
} from '@/protocol/lobby/nickProfile';
import {
  CReqFetchClientBufferMsgPara,
  CReqReportGameScoreMsgPara,
  CReqTarvoFetchPersonalInfoMsgPara,
  CReqUpdateClientBufferMsgPara,
  type CRspTarvoFetchPersonalInfoMsgPara,
  MAX_CLIENT_BUFFER_LEN,
  MAX_GAME_SCORE_NUM,
  STATIS_KINDS,
} from '@/protocol/lobby/personalInfo';
import { ask, type Done, type DoneOf } from './send';
import { getPlayerInfo, signed } from './signed';

/** Whose profile is asked for. */
export interface AskedPlayer {
  playerUin: number;
  AccountType: number;
  ClientType: number;
  nickName: string;
  headUrl: string;
  OpenID?: string;
}

/** The names and pictures that change; an empty text is a change, too. */
export interface NamesAndPictures {
  PlatNick?: string;
  PlatProfile?: string;
  CustomNick?: string;
  CustomProfile?: string;
}

/** How a game against computer players went. */
export type GameScore = Record<
  'Result' | 'Type' | 'PlayerNum' | 'Rank' | 'KickNum' | 'BeKickNum' | 'UseItemNum' | 'FinishNum',
  number
>;

/** Profiles, and what the hall keeps for the game. */
export const profiles = {
  /** `parts` adds up values of `EM_INFO_BIT_FLAG`; without a player it is about the own profile. */
  queryTarvoPersonalInfo(parts: number, player: AskedPlayer | null, done: Done<PersonalInfoSummary>) {
    const { userNickName, userPotraitUrl } = DataModelManager.getModel('SessionModel');
    const request = signed(new CReqTarvoFetchPersonalInfoMsgPara()).fill({
      InfoBitFlag: parts,
      PlatNick: userNickName,
      PlatProfile: userPotraitUrl,
    });
    if (player) {
      request.fill({
        GameUin: player.playerUin,
        AccountType: player.AccountType,
        ClientType: player.ClientType,
        PlatNick: player.nickName,
        PlatProfile: player.headUrl,
        OpenID: player.OpenID || String(player.playerUin),
        AccessToken: '',
      });
    }
    const uin = request.GameUin.tvalue;
    ask(request, (result, answer) => done(result, answer && summaryOf(uin, answer)));
  },

  /** Takes the own profile from the hall's answer. */
  rspTarvoPersonalInfo(result: number, info?: PersonalInfoSummary): void {
    if (result !== 0 || info?.Result !== 0) return;
    // Who has logged out meanwhile is not to be known again.
    if (DataModelManager.getModel('SessionModel').userUin === 0) return;
    const { NickName, Profile } = info;
    const identity = getPlayerInfo();
    if (NickName) identity.nickname = NickName;
    if (Profile) identity.imageURL_40 = Profile;
    DataModelManager.getModel('PersonalInfoModel').takeProfile(info);
  },

  /** The answer says how the names and pictures stand now. Those of the platform go before chosen ones. */
  updateNickAndProfile(changed: NamesAndPictures, done: Done<ReturnType<typeof namesIn>>) {
    const { PlatNick, PlatProfile, CustomNick, CustomProfile } = changed;
    const ofPlatform = [
      { FieldType: FIELD_TYPE.FIELD_TYPE_PLAT_NICK, FieldValue: PlatNick },
      { FieldType: FIELD_TYPE.FIELD_TYPE_PLAT_PROFILE, FieldValue: PlatProfile },
    ].filter(isGiven);
    const chosen = [
      { FieldType: FIELD_TYPE.FIELD_TYPE_CUSTOM_NICK, FieldValue: CustomNick },
      { FieldType: FIELD_TYPE.FIELD_TYPE_CUSTOM_PROFILE, FieldValue: CustomProfile },
    ].filter(isGiven);
    const Field = ofPlatform.length > 0 ? ofPlatform : chosen;
    const request = signed(new CReqUpdateNickProfileMsgPara()).fill({ Field });
    ask(request, (result, answer) => done(result, answer && namesIn(answer)));
  },

  /** Reads the text that the hall keeps for the game; an empty one when it has none. */
  reqFetchPersonalInfoData(done: DoneOf<typeof CReqFetchClientBufferMsgPara>) {
    ask(signed(new CReqFetchClientBufferMsgPara()), done);
  },

  /** Has the hall keep a text. It takes none that is too long: that gives 1. */
  reqUpdatePersonalInfoData(text: string, done: DoneOf<typeof CReqUpdateClientBufferMsgPara>) {
    const ClientBuffer = stringToByte(text);
    if (ClientBuffer.length > MAX_CLIENT_BUFFER_LEN) {
      done(TOO_LONG);
      return undefined;
    }
    ask(signed(new CReqUpdateClientBufferMsgPara()).fill({ ClientBuffer }), done);
  },

  /** Counts games against computer players, the first 32 of them. */
  reqReportGameScoreMsgPara(scores: readonly GameScore[], done: DoneOf<typeof CReqReportGameScoreMsgPara>) {
    const ScoreInfo = scores.slice(0, MAX_GAME_SCORE_NUM);
    ask(signed(new CReqReportGameScoreMsgPara()).fill({ ScoreInfo }), done);
  },
};

function isGiven<Field extends { FieldValue?: string | undefined }>(
  field: Field,
): field is Field & { FieldValue: string } {
  return field.FieldValue !== undefined;
}

/** What the caller hears of a text that the hall cannot keep. */
const TOO_LONG = 1;

/** The text in a buffer that the hall kept. */
export function textIn({ ClientBuffer }: { ClientBuffer: { tvalue: Uint8Array } }): string {
  return byteToString(ClientBuffer.tvalue);
}

function summaryOf(
  GameUin: number,
  answer: InstanceType<typeof CRspTarvoFetchPersonalInfoMsgPara>,
): PersonalInfoSummary {
  const statistics = answer.GameStatis.GameStatis.tvalue;
  const counts: Partial<GameCounts> = {};
  let AllWin = 0;
  let AllTotal = 0;
  STATIS_KINDS.forEach((kind, i) => {
    const win = statistics[i]?.Win.tvalue ?? 0;
    const total = win + (statistics[i]?.Lose.tvalue ?? 0);
    counts[`${kind}Win`] = win;
    counts[`${kind}Total`] = total;
    AllWin += win;
    AllTotal += total;
  });
  return {
    ...(counts as GameCounts),
    AllWin,
    AllTotal,
    Result: answer.Result.tvalue,
    GameUin,
    Bean: answer.Bean.tvalue,
    NickName: answer.NickName.tvalue,
    Profile: answer.Profile.tvalue,
    WinStreak: answer.WinStreak.tvalue,
    LoseStreak: answer.LoseStreak.tvalue,
    Score: answer.Score.tvalue,
    isAcceptFriend: answer.Reserve0.tvalue & 1,
    FriendType: answer.Reserve1.tvalue,
  };
}

function namesIn(answer: InstanceType<typeof CRspUpdateNickProfileMsgPara>) {
  const { Result, Uin, GameID, PlatNick, PlatProfile, CustomNick, CustomProfile } = answer;
  return {
    Result: Result.tvalue,
    Uin: Uin.tvalue,
    GameID: GameID.tvalue,
    PlatNick: PlatNick.tvalue,
    PlatProfile: PlatProfile.tvalue,
    CustomNick: CustomNick.tvalue,
    CustomProfile: CustomProfile.tvalue,
  };
}
