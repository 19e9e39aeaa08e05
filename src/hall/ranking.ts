/*
 * Builds the requests for rankings and for coins given among friends, and hands each to `ask` or
 * `claim` together with the caller's `done`. Each request goes through `signed` first, which
 * writes the player's identity into the fields meant for it, and is then filled from the
 * arguments. Lists of ids are cut to the protocol's limits without telling the caller, who has to
 * send the rest himself. Nothing is kept between calls.
 */
import { ConstDefine } from '@/core/const/ConstDefine';
import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import {
  CReqBatchPresentBeanMsgPara,
  CReqFetchGlobalRankDataMsgPara,
  CReqFetchRankDataMsgPara,
  CReqFetchTerminalRankDataMsgPara,
  CReqGetMailMsgPara as CReqGetMail,
  CReqPresentBeanMsgPara,
  EM_DATA_BIT_FLAG,
  GLOBAL_RANK_ID,
  MAX_BATCH_PRESENT_NUM,
  MAX_GET_MAIL_NUM,
  TARVO_RANK_MAX_FETCH_PLAYER_NUM,
} from '@/protocol/lobby/ranking';
import { MailTag } from '@/protocol/platform/postSvr';
import { claim } from './claims';
import { refreshMails } from './mail';
import { ask, type DoneOf } from './send';
import { getPlayerInfo, signed } from './signed';

/**
 * Goes with the two rankings of chosen players or friends; the request for the global one is sent
 * without it.
 */
const DataBitFlag = EM_DATA_BIT_FLAG.EM_DATA_PRESENT_BEAN;
const { OvraLoginType } = ConstDefine;

/**
 * Has entries for three login types only, so a reader needs a fallback for the others.
 */
const channels: { readonly [loginType: number]: number } = {
  [LoginType.FBLogin]: OvraLoginType.Facebook,
  [LoginType.GoogleLogin]: OvraLoginType.Google,
  [LoginType.GuestLogin]: OvraLoginType.Guest,
};

/** Rankings, and coins as presents among friends. */
export const ranking = {
  /** A page of the given players; places count from 0. */
  FetchRankDataMsgPara(
    StartIndex: number,
    RspPlayerNum: number,
    openIds: readonly string[],
    done: DoneOf<typeof CReqFetchRankDataMsgPara>,
  ) {
    const RankPlayerOpenID = openIds.slice(0, TARVO_RANK_MAX_FETCH_PLAYER_NUM);
    // Pairs with the ids by position, so it is made from the list already cut: 3 ids give 3
    // entries, each the player's own account type.
    const RankPlayerAccountType = RankPlayerOpenID.map(() => getPlayerInfo().accounttype);
    const request = signed(new CReqFetchRankDataMsgPara()).fill({ DataBitFlag, StartIndex, RspPlayerNum });
    ask(request.fill({ RankPlayerOpenID, RankPlayerAccountType }), done);
  },

  /** A page of the friends that the login platform knows; places count from 0. */
  FetchTerminalRankDataMsgPara(
    StartIndex: number,
    RspPlayerNum: number,
    done: DoneOf<typeof CReqFetchTerminalRankDataMsgPara>,
  ) {
    const { userLoginType } = DataModelManager.getModel('SessionModel');
    // A login type without an entry is asked for as Facebook.
    const Channel = channels[userLoginType] ?? OvraLoginType.Facebook;
    const request = signed(new CReqFetchTerminalRankDataMsgPara());
    request.fill({ Channel, DataBitFlag, StartIndex, RspPlayerNum });
    ask(request, done);
  },

  /** A page of everybody; places count from 1. */
  CReqFetchGlobalRankDataMsgPara(
    StartIndex: number,
    RspPlayerNum: number,
    done: DoneOf<typeof CReqFetchGlobalRankDataMsgPara>,
  ) {
    const request = signed(new CReqFetchGlobalRankDataMsgPara());
    ask(request.fill({ RankID: GLOBAL_RANK_ID, StartIndex, RspPlayerNum }), done);
  },

  /** Sends coins to a player. */
  ReqPresentBeanMsgPara(DstUin: number, done: DoneOf<typeof CReqPresentBeanMsgPara>) {
    // These come from the player's record, where the hall's profile may have replaced them;
    // `sendFriendBean` reads the session model instead.
    const { nickname: NickName, imageURL_40: Profile } = getPlayerInfo();
    const request = signed(new CReqPresentBeanMsgPara()).fill({ NickName, Profile, DstUin });
    ask(request, done);
  },

  /** Sends coins to several friends, the first 32 of them. */
  sendFriendBean(uins: readonly number[], done: DoneOf<typeof CReqBatchPresentBeanMsgPara>) {
    const { userNickName: NickName, userPotraitUrl: Profile } = DataModelManager.getModel('SessionModel');
    const DstUin = uins.slice(0, MAX_BATCH_PRESENT_NUM);
    const request = signed(new CReqBatchPresentBeanMsgPara()).fill({ NickName, Profile, DstUin });
    ask(request, done);
  },

  /** Takes the coins out of mails from friends, the first 100 of them. */
  CReqGetMailMsgPara(count: number, mailIds: readonly number[], done: DoneOf<typeof CReqGetMail>) {
    // The smaller limit wins: a `count` of 5 with 8 ids takes the first 5. It must not be
    // negative, since `slice` would then count from the end.
    const MailID = mailIds.slice(0, Math.min(count, MAX_GET_MAIL_NUM));
    claim(signed(new CReqGetMail()).fill({ MailID }), (result, answer) => {
      done(result, answer);
      // Runs after `done`, so the caller has dealt with the answer before the refresh starts. The
      // service's own `Result` must be 0 as well; without an answer nothing is refreshed.
      if (answer?.Result.tvalue === 0) refreshMails(MailTag.friend);
    });
  },
};
