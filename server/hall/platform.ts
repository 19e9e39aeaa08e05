import { msgid } from '@/protocol/msgid';
import { CReqAppDirStuffPara, CRspAppDirStuffPara } from '@/protocol/platform/appDir';
import { CSimpleHttpRequestMsgPara, CSimpleHttpResponseMsgPara } from '@/protocol/platform/httpOut';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';

/** What the platform does for all games. Of its documents and web services, these servers have none. */
export function servePlatform({ hall, clock, log }: Servers): void {
  // No document is newer than the client's own.
  hall.serve(msgid.ID_C2S_NORMALSTUFF, CReqAppDirStuffPara, ({ Transparent }) =>
    new CRspAppDirStuffPara().fill({ Transparent: Transparent.tvalue, NowTime: secondsOf(clock) }),
  );

  hall.serve(msgid.ID_HTTPOUTSVR_SIMPLE_HTTP_REQUEST, CSimpleHttpRequestMsgPara, (ask, { uin }) => {
    const { CgiID, TransparentID, IsNoNeedRsp } = ask;
    log('info', `player ${uin} asks web service ${CgiID.tvalue} of the platform`);
    if (IsNoNeedRsp.tvalue) return undefined;
    return new CSimpleHttpResponseMsgPara().fill({
      Uin: uin,
      ResponseContent: JSON.stringify({ result: 0, ret: 0 }),
      CurPkgNo: 1,
      TransparentID: TransparentID.tvalue,
      CgiID: CgiID.tvalue,
    });
  });
}
