/** Where all that `npm run serve` starts is reached through TLS: a host name, with its port unless that is 443. */
export const server = 'game.tarvo.example';

/** What an operator of the game may change. Hosts below `.example` answer nobody until they are set. */
export const settings = {
  /**
   * What the login service deciphers with its own key: an RSA public key as PEM text, or its Base64 in one line. Without
   * it nobody can log in; `npm run serve` tells the one of its servers.
   */
  loginPublicKey: '',

  /** Where the addresses of the servers and services are published. */
  jsonConfigUrl: `https://${server}/unity/cgi/TarvoUrlCfg.json`,
  /** Takes the logs that players send with their feedback. */
  logUploadUrl: `https://${server}/varnok/cgi-bin/Varnok/Varnok_TransFile`,
  /** The gateway of the log service; empty when there is none. */
  logLinkUrl: `wss://${server}/NewVarnokFerrin:443`,
  /** Take measures of speed, counts of events and script errors; the first two may be empty: nobody is told then. */
  speedUrl: `https://${server}/cgi-bin/r.cgi`,
  attributeUrl: `https://${server}/cgi-bin/data_report_collection`,
  scriptErrorUrl: `https://${server}/grelm/grelm`,
  /** Answers feedback. */
  supportUrl: `https://${server}/cgi-bin/CommonMobileCGI/Tarvo_Support_Interface`,

  /**
   * Lets start-up parameters choose the game server and room, and switches the debug login aids on.
   * Never in a release: anybody could send a player a link with such parameters.
   */
  developmentAids: false,

  /**
   * Addresses of servers and services always go out in their encrypted form. Only a server on the same machine
   * is reached without: the development pages switch this off.
   */
  forceHttps: true,

  /** Where the game's gateway, its login service and the gateway of the test environment are. */
  gatewayHost: server,
  loginHost: server,
  innerGatewayHost: 'gate-test.tarvo.example',
  /** Nobody answers there: development builds try them first, to see how a link is retried. */
  unreachableGateways: ['wss://nowhere-1.tarvo.example/hall', 'wss://nowhere-2.tarvo.example/hall'],
  /** Hosts of the platform's other services. */
  platformHosts: {
    cgi: 'https://cgi.brimo.example',
    referer: 'https://app.brimo.example',
    support: 'https://support.brimo.example',
    pay: 'https://pay.brimo.example/vantry/index.html',
    httpsProxy: 'https://proxy.brimo.example/pass',
  },
  /** Hosts that answer under https although old addresses of theirs say http. */
  httpsHosts: [
    ...['cgi', 'auth', 'ws', 'games', 'support', 'play', 'centre', 'speed', 'report'].map(
      (name) => `${name}.brimo.example`,
    ),
    ...['avatar.pelm.example', 'avatar.zuli.example', 'api.zuli.example'],
  ],
  /** Avatar hosts of the two messengers: their addresses end in a size. */
  pelmAvatarHosts: ['avatar.pelm.example', 'avatar-thumb.pelm.example'],
  zuliAvatarHosts: ['avatar.zuli.example', 'avatar-thumb.zuli.example'],
  /** The pages that requests name as where they come from, as far as the host lets them. */
  referers: {
    application: 'https://app.brimo.example/',
    game: 'https://games.brimo.example/',
    profile: 'https://app.brimo.example/client/profile',
    report: 'https://games.brimo.example/report',
  },
  /** The domain of the cookies that tell the services who plays; the page's own when empty. */
  cookieDomain: '',
  /** How the hosts that the framework knows make themselves known, and what they are called in reports. */
  hosts: {
    zuliGame: 'zuli-game-host',
    hostSession: 'hostGameSdk',
    storeApp: 'brimo-store-host',
    gameHall: 'brimo-hall-host',
    socialShare: 'social-share-page',
    socialApp: 'social-app-host',
    socialUnite: 'social-unite-host',
    pelmAgent: /pelmmessenger/i,
    zuliAgent: /zulimobile/i,
    socialShareHost: 'share.social.example',
    /** A parameter of the page's address that the web-game kit of Pelm brings. */
    webGameSdkVersion: 'pelm_sdk_version',
    webGameSdkParams: 'pelm_sdk_params',
    nativeDevice: 'tarvo-android-app',
  },
  /** Services and kits of the messengers whose pages the framework can run in. */
  messengers: {
    webGameSdk: 'https://cdn.pelm.example/webgame/sdk.js',
    messageUrl: 'https://api.pelm.example/message/send',
    gamePage: 'https://game.pelm.example/load',
    webGameSdkTest: 'pelm_sdk_test',
    /** How the social network marks its visitors, and what shares are said to come from. */
    socialSource: 'socialzone',
    zuliName: 'Zuli',
    socialName: 'Zuli Zone',
    /** A parameter of the profile service. */
    profileSelector: 'pelm',
    zuliPayment: { appId: '452', pf: 'zuli-app' },
  },
  defaultGameVersion: 'mirvo-1.0.0-tarvo-2.2.8',

  /** The face of players whom the start-up parameters have logged in. */
  debugPortrait: '',

  /** Scripts of other hosts that the page may load: the https address, and its integrity value if published. */
  hostScripts: new Map<string, string | undefined>(),

  /** Where players of other hosts pay. */
  pay: {
    script: 'https://pay.brimo.example/vantry/pay.js',
    scriptName: 'VantryPay',
    hostPage: 'https://games.brimo.example/pay',
    /** How the payment page addresses its result to the game, beside "brimo-vantry://". */
    resultScheme: 'vantry-result://',
    /** The key that the payment page deciphers its orders with. */
    pageKey: 'plonvurkematsiby',
  },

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
