import {
  CReqDelPlayerInfoMsgPara,
  CReqGetGlobalInfoMsgPara,
  CReqSetGlobalInfoMsgPara,
} from '@/protocol/lobby/globalInfo';
import { ask, type DoneOf } from './send';
import { signed } from './signed';

/** When the player was born, and where he lives. */
export const globalInfo = {
  ReqGetGlobalInfoMsgPara(done: DoneOf<typeof CReqGetGlobalInfoMsgPara>) {
    ask(signed(new CReqGetGlobalInfoMsgPara()), done);
  },

  /** The birth time in ms since 1970. */
  ReqSetGlobalInfoMsgPara(
    BirthTime: number,
    CountryID: number,
    CustomCountryID: number,
    done: DoneOf<typeof CReqSetGlobalInfoMsgPara>,
  ) {
    const request = signed(new CReqSetGlobalInfoMsgPara());
    ask(request.fill({ BirthTime, CountryID, CustomCountryID }), done);
  },

  /** Has the account and all its data deleted. */
  ReqDelPlayerInfoMsgPara(done: DoneOf<typeof CReqDelPlayerInfoMsgPara>) {
    ask(signed(new CReqDelPlayerInfoMsgPara()), done);
  },
};
