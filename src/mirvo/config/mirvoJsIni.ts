import { settings } from '../settings';
import type { AuthConfig, GatewaySection, JsIniConfig } from '../storage/QvJsIniConfigFile';

const loginPath = '/cgi-bin/CommonMobileCGI/';
const servicePath = '/brimoapp/cgi-bin/CommonMobileCGI/';

function gateway(host: string, ports: string): GatewaySection {
  return {
    HallList: [[host, ports]],
    MainSvrList: [[host, ports]],
    HallBrekDomain: 'hall',
    MainSvrBrekDomain: 'gamesvr',
    IsUseURLSchemePort: true,
  };
}

function auth(): AuthConfig {
  const service = `https://${settings.loginHost}${loginPath}`;
  return { app_id: '452', safeLogin: `${service}Tarvo_Brimo_SafeLogin`, pubkeyUrl: `${service}GetPublicKey` };
}

/** Where the servers are until the published addresses have come. */
export function mirvoJsIni(): JsIniConfig {
  const { platformHosts: hosts, gatewayHost } = settings;
  return {
    bForceUseHttps: settings.forceHttps,
    OVRAFerrin: gateway(gatewayHost, '80;443'),
    GUESTFerrin: gateway(gatewayHost, '80;443'),
    Auth: { WebAuth: { ovra: auth(), guest: auth() } },
    URL: {
      Feedback: `${hosts.support}${loginPath}Tarvo_Support_Interface`,
      FeedbackRefer: `${hosts.referer}/client/371/32/0`,
      CommonShare: `${hosts.cgi}${servicePath}Common_Share`,
      VantryPay: hosts.pay,
      FetchZuliProfile: `${hosts.cgi}${servicePath}Common_MobileOpenZuli_FetchProfile`,
      FetchPelmProfile: `${hosts.cgi}${servicePath}Common_Pelm_TransferHttpReqForFetchProfiles`,
    },
    HttpsMap: {
      ProxyURL: hosts.httpsProxy,
      URLMap: {},
      DomainMap: Object.fromEntries(settings.httpsHosts.map((host) => [host, true as const])),
    },
    MirvoOriginMD5: '0f3c5a9b7d1e42688c46b2d97f50ae13',
  };
}

/** The same with the gateways of the test environment. */
export function mirvoJsIniInner(): JsIniConfig {
  const gateways = gateway(settings.innerGatewayHost, '443');
  return { ...mirvoJsIni(), OVRAFerrin: gateways, GUESTFerrin: gateway(settings.innerGatewayHost, '443') };
}
