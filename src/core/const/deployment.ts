import { portraitHosts } from '@/base/portraits';
import { server } from '@/mirvo/settings';

/**
 * Addresses and ids that differ from one installation to the next; the boot script fills them. An installation
 * without one of the pages leaves its address empty.
 */
export const deployment = {
  /** Remote configuration of the messenger mini-game. */
  RemoteCfgFile: '',
  /** Picture of the share dialog. */
  ShareImageUrl: '',
  shareThumbnailUrl: '',
  termsOfServiceUrl: '',
  privacyPolicyUrl: '',
  /** The game's page in a social network, and that in the store. */
  communityUrl: '',
  storeUrl: '',
  /** Picture and page of `ActivityConfigModel`. */
  activityBanner: { icon: '', url: '' },
  /** Named in the about window. */
  supportEmail: 'support@tarvo-world.example',
  /** Begins the testers' commands in the chat's input; empty switches them off. */
  chatCommandWord: 'PaxiDurne',
  /** Site of the addresses that stand for computer players' avatars. */
  computerAvatarSite: '',
  /** Sites of the game's web services, until their addresses have been downloaded, and the page named to them. */
  webServices: {
    login: `https://${server}`,
    report: `https://${server}`,
    limits: `https://${server}`,
    api: `https://${server}`,
    testMail: 'https://mail-test.tarvo.example',
    testApi: 'https://api-test.tarvo.example',
    referrer: 'https://games.tarvo.example/',
  },
  /** The test environment is in use. */
  build_is_used_inner_config: false,
  /** Channel of the Instant Games build. */
  instent_game_channel_id: '4520001',
  /** Channel of the Android package. */
  native_package_channel_id: '4520002',
  /** Channel of the package in the Google store. */
  googleStoreChannelId: '4520002',

  /** The Instant Games build logs in at the test servers, and logs more. */
  is_connect_fb_test_server: false,

  /** What the attribution service calls the events of `NuboEventID`. */
  attributionTokens: {
    firsttime_activated: 'wepvat',
    activated_app: 'm3ubko',
    completed_registration: 'h8ic2e',
    login: 'yarnek',
    tutorial_start: 'e4ulqd',
    completed_tutorial: 'n7rawu',
    purchase_concider: '9bhesi',
    purchase: '5okti3',
    purchase_cancel: 'c1wdxp',
  },

  /** The game's account at the payment service; `platform` begins the names of its players there. */
  payment: {
    offerId: '1450000452',
    appid: '1450000452',
    openKey: 'openkey',
    sessionId: 'hy_gameid',
    sessionType: 'st_dummy',
    pfKey: 'pfkey',
    platform: 'tarvo_m_',
  },

  /**
   * The accounts at the advertising networks: what each calls its places for videos and banners. All videos are those
   * of "rewarded"; the other names tell the places apart.
   */
  advertising: {
    app: {
      rewarded: '4520000000000000/4520000001',
      daily: '4520000000000000/4520000002',
      computer: '4520000000000000/4520000003',
      gameWin: '4520000000000000/4520000004',
      gameLose: '4520000000000000/4520000005',
      mission: '4520000000000000/4520000006',
      banner50: '4520000000000000/4520000007',
      banner250: '4520000000000000/4520000008',
    },
    instant: {
      rewarded: '452000000000000_452000000000001',
      daily: '452000000000000_452000000000002',
      computer: '452000000000000_452000000000003',
      gameWin: '452000000000000_452000000000004',
      gameLose: '452000000000000_452000000000005',
      mission: '452000000000000_452000000000006',
    },
  },

  /** The Android application's class whose methods the game calls. */
  hostActivityClass: 'com/tarvo/world/AppActivity',
  /** Where photos of players may come from, with all hosts below these: anybody can name any address as his portrait. */
  portraitHosts,
  /** Hosts of pages that learn who the player is when the game opens them. */
  playerPageHosts: [] as string[],
};
