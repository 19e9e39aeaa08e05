// Web services that the platform asks on a client's behalf.
import { bytes, i8, i16, i32, message, record, secret, sub, text, u32 } from '@/records';

/**
 * Each counted field below names its length field and takes one of these as its cap, so raising
 * one can change several messages.
 */
export const MAX_URL_LEN = 4096;
export const MAX_DOMAINNAME_LEN = 64;
export const MAX_CGI_PATH_LEN = 256;
export const MAX_CGI_QUERY_PARA_LEN = 1024;
export const MAX_CGI_POST_PARA_LEN = 10240;
export const MAX_COOKIE_LEN = 10240;
export const MAX_RESPONSE_CONTENT_LEN = 20480;
export const HTTPOUT_TRANSPARENT_LEN = 1024;

/** The services that have a number; the relay knows those from the first to the last but one. */
export const HTTP_BRIMO_CGI_ID = {
  FIRST: 1001,
  FEEDBACK: 1007,
  SHARE: 1011,
  PROFILE: 1028,
  END: 4000,
} as const;

/**
 * The address travels whole in URL, while the parameters and the cookie go apart from it, each
 * wrapped in `secret`. Every length stands ahead of the text it counts. TransparentID and CgiID
 * recur in the response, which lets it be tied to its request.
 */
export const CSimpleHttpRequestMsgPara = record('CSimpleHttpRequestMsgPara', {
  Uin: u32,
  IsNoNeedRsp: i8,
  IsHTTPS: i8,
  URLLen: i16,
  URL: text('URLLen', MAX_URL_LEN),
  CGIPostParaLen: i16,
  CGIPostPara: secret(text('CGIPostParaLen', MAX_CGI_POST_PARA_LEN)),
  CookieLen: i16,
  Cookie: secret(text('CookieLen', MAX_COOKIE_LEN)),
  TransparentID: i32,
  CgiID: i32,
  CGIGetParaLen: i16,
  CGIGetPara: secret(text('CGIGetParaLen', MAX_CGI_QUERY_PARA_LEN)),
  ReqParaZipFlag: i8,
  RspParaZipFlag: i8,
});
/**
 * TotalPkgNum starts at 1, so a response in one piece needs no special value; content longer than
 * 20480 has to be spread over several packages, told apart by CurPkgNo.
 */
export const CSimpleHttpResponseMsgPara = record('CSimpleHttpResponseMsgPara', {
  Uin: u32,
  ResultID: i16,
  ResponseContentLen: i16,
  ResponseContent: text('ResponseContentLen', MAX_RESPONSE_CONTENT_LEN),
  TotalPkgNum: i16(1),
  CurPkgNo: i16,
  TransparentID: i32,
  CgiID: i32,
  RspParaZipFlag: i8,
});

// The game neither sends nor reads what follows.

export const CHttpRequestMsgPara = message('CHttpRequestMsgPara', 15501, {
  Uin: u32,
  IsNoNeedRsp: i8,
  IsHTTPS: i8,
  DomainNameLen: i16,
  DomainName: bytes('DomainNameLen', MAX_DOMAINNAME_LEN),
  CGIPathNameLen: i16,
  CGIPathName: bytes('CGIPathNameLen', MAX_CGI_PATH_LEN),
  CGIQueryParaLen: i16,
  CGIQueryPara: bytes('CGIQueryParaLen', MAX_CGI_QUERY_PARA_LEN),
  CGIPostParaLen: i16,
  CGIPostPara: secret(bytes('CGIPostParaLen', MAX_CGI_POST_PARA_LEN)),
  CookieLen: i16,
  Cookie: secret(bytes('CookieLen', MAX_COOKIE_LEN)),
});
/**
 * Has the same number as its request, 15501, so the number alone does not tell the two apart.
 */
export const CHttpResponseMsgPara = message('CHttpResponseMsgPara', 15501, {
  Uin: u32,
  ResultID: i16,
  ResponseContentLen: i16,
  ResponseContent: bytes('ResponseContentLen', MAX_RESPONSE_CONTENT_LEN),
  TotalPkgNum: i16(1),
  CurPkgNo: i16,
});
/**
 * Nests a whole CHttpRequestMsgPara behind bytes of its own; the timeout starts at 4, not 0.
 */
export const CHttpRequestWithTimeoutMsgPara = message('CHttpRequestWithTimeoutMsgPara', 15503, {
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', HTTPOUT_TRANSPARENT_LEN),
  HttpRequestMsg: sub(() => CHttpRequestMsgPara),
  CurlTimeoutSecond: i32(4),
});
