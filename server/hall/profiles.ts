import { plainLine } from '@/base/names';
import { isOnHosts } from '@/base/portraits';
import { CReqDeviceTokenMsgPara } from '@/protocol/lobby/assistant';
import { CReqReportMsgPara } from '@/protocol/lobby/common';
import {
  CReqDelPlayerInfoMsgPara,
  CReqGetGlobalInfoMsgPara,
  CReqSetGlobalInfoMsgPara,
  E_UPDATE_GLOBAL_INFO_INDEX,
} from '@/protocol/lobby/globalInfo';
import { CReqUpdateNickProfileMsgPara, FIELD_TYPE } from '@/protocol/lobby/nickProfile';
import {
  CReqFetchClientBufferMsgPara,
  CReqReportGameScoreMsgPara,
  CReqTarvoFetchPersonalInfoMsgPara,
  CReqUpdateClientBufferMsgPara,
  EM_FRIEND_TYPE,
  EM_INFO_BIT_FLAG,
  MAX_CLIENT_BUFFER_LEN,
  MAX_GAME_SCORE_NUM,
} from '@/protocol/lobby/personalInfo';
import { CReqReportNewRoundFlowMsgPara } from '@/protocol/lobby/roundFlow';
import { base64strToBinary, binaryToBase64str } from '@/records/codec';
import { type Account, nameOf, portraitOf } from '../accounts/Account';
import { askDeletion } from '../accounts/deletions';
import { experiencePoints } from '../accounts/levels';
import { forgetLogins } from '../accounts/logins';
import { shownName } from '../accounts/names';
import { countMatch, thisWeek } from '../accounts/statistics';
import { useToday } from '../accounts/today';
import { experienceOf } from '../game/results';
import { Allowances, perDay } from '../gateway/Allowance';
import type { Servers } from '../Servers';

const LONGEST_PORTRAIT = 512;

/** Pictures of the game are called by their names. */
const PICTURE = /^([\w.-]+\/)*[\w.-]*$/;

/** How many complaints about others a player may send: somebody reads them. */
const COMPLAINTS = perDay(10);

/** Ms in which an answer arrives before its link ends. */
const TIME_TO_HEAR = 1000;

/** How a player stands to another. */
function relationOf(account: Readonly<Account>, other: Readonly<Account>): number {
  if (account.friends.includes(other.uin)) return EM_FRIEND_TYPE.EM_FRIEND_TYPE_GAME;
  if (account.platformFriends.includes(other.uin)) return EM_FRIEND_TYPE.EM_FRIEND_TYPE_PLAT;
  const hasAsked = other.requests.some(({ uin }) => uin === account.uin);
  return hasAsked ? EM_FRIEND_TYPE.EM_FRIEND_TYPE_REQUEST : EM_FRIEND_TYPE.EM_FRIEND_TYPE_NONE;
}

/** Who players are, and what they did. */
export function serveProfiles(servers: Servers): void {
  const { hall, accounts, clock, calendar, log, archive, visits, game, settings, tables, lastWords } =
    servers;
  const complaints = new Allowances<number>(clock, COMPLAINTS);
  accounts.whenForgotten.push(({ uin }) => lastWords.forget(uin));
  const pointsOf = experiencePoints(tables);
  const isPortrait = (text: string) => PICTURE.test(text) || isOnHosts(text, settings.portraitHosts);

  hall.answer(CReqTarvoFetchPersonalInfoMsgPara, (ask, { uin }) => {
    const asker = accounts.get(uin);
    const account = servers.findPlayer(ask.GameUin.tvalue);
    if (!asker || !account) return { Result: -1 };
    const wants = (flag: number) => (ask.InfoBitFlag.tvalue & flag) !== 0;
    const week = thisWeek(account, calendar.week);
    const host = wants(EM_INFO_BIT_FLAG.EM_INFO_PLAT_NICK_PROFILE);
    const own = wants(EM_INFO_BIT_FLAG.EM_INFO_NICK_PROFILE);
    return {
      Result: 0,
      Bean: account.coins,
      NickName: own ? nameOf(account) : host ? account.hostName : '',
      Profile: own ? portraitOf(account) : host ? account.hostPortrait : '',
      WeekWinRound: week.weekWins,
      WeekTotalRound: week.weekMatches,
      WeekWinBean: Math.min(week.weekCoins, 2 ** 31 - 1),
      GameStatis: {
        GameStatis: account.statistics.kinds.map(({ won, lost }) => ({ Win: won, Lose: lost })),
      },
      WinStreak: account.streak,
      LoseStreak: account.losses,
      Score: account.experience,
      Reserve0: account.refusesRequests ? 1 : 0,
      Reserve1: account.uin === uin ? 0 : relationOf(asker, account),
    };
  });

  hall.answer(CReqUpdateNickProfileMsgPara, (ask, { uin }) =>
    accounts.change([uin], (account) => {
      for (const { FieldType, FieldValue } of ask.Field.tvalue.slice(0, 8)) {
        const text = FieldValue.tvalue;
        if (FieldType.tvalue === FIELD_TYPE.FIELD_TYPE_PLAT_NICK) account.hostName = shownName(text);
        const isName = text === '' || shownName(text) !== ''; // blanks are none
        if (FieldType.tvalue === FIELD_TYPE.FIELD_TYPE_CUSTOM_NICK && isName) account.name = shownName(text);
        if (text.length > LONGEST_PORTRAIT || !isPortrait(text)) continue;
        if (FieldType.tvalue === FIELD_TYPE.FIELD_TYPE_PLAT_PROFILE) account.hostPortrait = text;
        if (FieldType.tvalue === FIELD_TYPE.FIELD_TYPE_CUSTOM_PROFILE) account.portrait = text;
      }
      return {
        Result: 0,
        Uin: uin,
        GameID: ask.GameID.tvalue,
        PlatNick: account.hostName,
        PlatProfile: account.hostPortrait,
        CustomNick: account.name,
        CustomProfile: account.portrait,
      };
    }),
  );

  hall.answer(CReqFetchClientBufferMsgPara, (_ask, { uin }) => ({
    Result: 0,
    ClientBuffer: base64strToBinary(accounts.get(uin)?.clientBuffer ?? ''),
  }));

  hall.answer(CReqUpdateClientBufferMsgPara, ({ ClientBuffer }, { uin }) => {
    const bytes = Uint8Array.from(ClientBuffer.tvalue);
    if (bytes.length > MAX_CLIENT_BUFFER_LEN) return { Result: -1 };
    accounts.change([uin], (account) => {
      account.clientBuffer = binaryToBase64str(bytes);
    });
    return { Result: 0 };
  });

  // Games against computer players on the device. They earn no coins, and little experience for who invents them.
  hall.answer(CReqReportGameScoreMsgPara, ({ ScoreInfo }, { uin }) => {
    const { today, week } = calendar;
    const points = pointsOf(false);
    accounts.change([uin], (account) => {
      for (const score of ScoreInfo.tvalue.slice(0, MAX_GAME_SCORE_NUM)) {
        const { Result, PlayerNum, Rank, KickNum, FinishNum, Reserve0 } = score;
        const ended = Reserve0.tvalue;
        if (ended !== 0 && account.reported.includes(ended)) continue;
        account.reported = [...account.reported, ended].slice(-MAX_GAME_SCORE_NUM);
        countMatch(account, 'Computer', Result.tvalue === 1, week);
        if (!useToday(account, 'computer game', settings.computerGames.perDay, today)) continue;
        account.experience += experienceOf(
          points,
          PlayerNum.tvalue,
          Rank.tvalue,
          KickNum.tvalue,
          FinishNum.tvalue,
        );
      }
    });
    return { Result: 0 };
  });

  hall.answer(CReqReportNewRoundFlowMsgPara, ({ RoundTime, Win }, { uin }) => {
    log('info', `player ${uin} played on his device: ${RoundTime.tvalue} s, won ${Win.tvalue}`);
    return { Result: 0 };
  });

  hall.answer(CReqDeviceTokenMsgPara, () => ({ ResultID: 0 }));

  hall.answer(CReqReportMsgPara, ({ ReportedUin, ReportedNick, Reason, SubReason }, { uin }) => {
    const about = ReportedUin.tvalue;
    if (!servers.findPlayer(about) || !complaints.take(uin)) return { ResultID: -1 };
    const said = [Reason, SubReason].map(({ tvalue }) => tvalue).filter((text) => text !== '');
    const name = JSON.stringify(ReportedNick.tvalue);
    const text = plainLine(`player ${uin} complains about player ${about}, ${name}: ${said.join(', ')}`);
    log('info', text);
    const report = [text, ...lastWords.of(about)].join('\n');
    archive.keep(`complaint-of-${uin}-about-${about}`, report, visits.address ?? '');
    return { ResultID: 0 };
  });

  hall.answer(CReqGetGlobalInfoMsgPara, (_ask, { uin }) => {
    const account = accounts.get(uin);
    return {
      ResultID: 0,
      BirthTime: account?.birthTime ?? 0,
      CountryID: account?.countryId ?? 0,
      CustomCountryID: account?.chosenCountryId ?? 0,
    };
  });

  hall.answer(CReqSetGlobalInfoMsgPara, (ask, { uin }) => {
    const sets = (index: number) => (ask.UpdateFlag.tvalue & (1 << index)) !== 0;
    accounts.change([uin], (account) => {
      if (sets(E_UPDATE_GLOBAL_INFO_INDEX.E_UPDATE_BIRTHDAY)) account.birthTime = ask.BirthTime.tvalue;
      if (sets(E_UPDATE_GLOBAL_INFO_INDEX.E_UPDATE_COUNTRYID)) account.countryId = ask.CountryID.tvalue;
      if (sets(E_UPDATE_GLOBAL_INFO_INDEX.E_UPDATE_CUSTOM_COUNTRYID)) {
        account.chosenCountryId = ask.CustomCountryID.tvalue;
      }
    });
    return { ResultID: 0 };
  });

  // The player wants to be forgotten. A game that stayed open must not take that back by itself.
  hall.answer(CReqDelPlayerInfoMsgPara, (_ask, session) => {
    askDeletion(servers, session.uin);
    // Going back to a backup forgets this, and may give his number to another.
    const since = new Date(1000 * (accounts.get(session.uin)?.created ?? 0)).toISOString();
    log('info', `player ${session.uin}, here since ${since}, wants to be forgotten`);
    forgetLogins(servers, session.uin);
    game.drop(session.uin);
    clock.setTimeout(() => session.close(), TIME_TO_HEAR);
    return { ResultID: 0 };
  });
}
