/** What an operator of the game may change. Hosts below `.example` answer nobody until they are set. */
export const settings = {
  /** Where the addresses of the servers and services are published. */
  jsonConfigUrl: 'https://web.tarvo.example/unity/cgi/TarvoUrlCfg.json',
  /** Takes the logs that players send with their feedback. */
  logUploadUrl: 'https://log.tarvo.example/varnok/cgi-bin/Varnok/Varnok_TransFile',
  /** The gateway of the log service. */
  logLinkUrl: 'wss://log.tarvo.example/NewVarnokFerrin:443',
  /** Take measures of speed, counts of events and script errors. */
  speedUrl: 'https://report.tarvo.example/cgi-bin/r.cgi',
  attributeUrl: 'https://report.tarvo.example/cgi-bin/data_report_collection',
  scriptErrorUrl: 'https://report.tarvo.example/grelm/grelm',
  /** Answers feedback. */
  supportUrl: 'https://web.tarvo.example/cgi-bin/CommonMobileCGI/Tarvo_Support_Interface',

  /**
   * Lets start-up parameters choose the game server and room, and switches the debug login aids on.
   * Never in a release: anybody could send a player a link with such parameters.
   */
  developmentAids: false,

  /** Scripts of other hosts that the page may load: the https address, and its integrity value if published. */
  hostScripts: new Map<string, string | undefined>(),

  /** Names that the payment service gives to sessions and platforms. */
  payment: {
    openIdSession: 'openid',
    otherSession: 'hy_gameid',
    openKeyType: 'openkey',
    accessTokenType: 'kp_accesstoken',
    otherType: 'wc_actoken',
    /** By client type. */
    platforms: new Map<number, string>(),
    defaultPlatform: 'web',
  },
};
