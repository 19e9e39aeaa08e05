import { BUY_TYPE, Goods, labelType } from '@/protocol/goods';
import { AddFriendsMissionSvrtype } from '@/protocol/lobby/addFriends';
import { BuyGiftSendSign, ChatMessageLinkSymbol } from '@/protocol/lobby/chat';
import { RequestExpID, RequestExpSurID } from '@/protocol/lobby/common';
import { TreasureChestSurID } from '@/protocol/lobby/treasureChest';
import { configTables } from '@/protocol/tables';

/** Constants that every feature shares. Stored and sent values: never change them. */
export const ConstDefine = {
  // Board and seats
  /** Squares of the classic four-seat board. */
  GridMaxNum: 76,
  /** Squares on one seat's path on the classic board. */
  PlayerMaxGrid: 57,
  /** Squares of the small two-player board. */
  Mini_GridMaxNum: 40,
  /** Squares on one path of the small board. */
  Mini_PlayerMaxGrid: 30,
  /** Seats of the classic board and of the small board. */
  PlayerMaxNum: 4,
  /** Seats of the five-seat board. */
  FivePlayerMaxNum: 5,
  /** Squares of the five-seat board. */
  FiveGridMaxNum: 95,
  /** Squares on one path of the five-seat board. */
  FivePlayerMaxGrid: 70,
  /** Seats of the six-seat board. */
  SixPlayerMaxNum: 6,
  /** Squares of the six-seat board. */
  SixGridMaxNum: 114,
  /** Squares on one path of the six-seat board. */
  SixPlayerMaxGrid: 83,
  /** Tokens of one seat. */
  PlayerChessMaxNum: 4,
  /** Arrived tokens that finish a seat. */
  CHESS_COUNT: 4,
  /** Arrived tokens that finish a team of two. */
  TEAM_CHESS_COUNT: 8,
  /** The dice value that launches a token from its base. */
  DiceCountByTakeOff: 6,
  /** Local seat of the player on this device. */
  MyLocalSeatID: 0,
  /** Colour word of each colour index, as sprite names hold it. */
  PlayerColor: ['green', 'yellow', 'blue', 'red', 'orange', 'purple'],
  /** Player counts. */
  PLAYER_TWO: 2,
  PLAYER_THREE: 3,
  PLAYER_FOUR: 4,
  PLAYER_FIVE: 5,
  PLAYER_SIX: 6,
  /** Highest dice value, and how many squares the dice control looks back. */
  ControlMaxDiceNum: 6,
  /** One above the highest dice value: the end of a look-ahead, and "no suggestion" of the dice control. */
  PickChessMax: 7,
  /** Highest path index at which a token may use the double-dice item. */
  CanUseDoubleGridIndex: 46,

  // Power items and play rules
  /** Item slots of one seat. */
  PropsItemNum: 3,
  /** The four item kinds (lucky number, double dice, dice control, shield against capture) and their end marker. */
  PropsType: {
    LuckyNumData: 1,
    DoubleCastData: 2,
    ControlCastData: 3,
    AvoidKickData: 4,
    TypeMax: 5,
  },
  /** Storage id of items earned by sharing and not yet claimed. */
  LocalShareID: 10,
  /** A player with fewer power wins and fewer games in all than these is new to the power game. */
  POWER_WIN_GAME: 1,
  ALL_TOTAL_WIN_GAME: 10,
  /** Turns after which the scripted power tutorial stops playing by itself. */
  BACKGROUND_TIMEOUT: 5,
  /** Action error numbers of the game server. */
  ERRNO: {
    ERR_SUCC: 0,
    ERR_PLAYER_NOT_ON_TURN: 10,
    ERR_PLAYER_HAS_CAST: 11,
    ERR_PLAYER_NOT_CAST: 12,
    ERR_RECAST_USE_UP: 13,
    ERR_PLAYER_CAST_TOO_FAST: 14,
    ERR_GET_ITEM_FAIL: 15,
    ERR_COST_ITEM_FAIL: 16,
    ERR_DIAMOND_NOT_ENOUGH: 17,
    ERR_COST_DIAMOND_FAIL: 18,
    ERR_POINT_TOO_SMALL: 19,
    ERR_PLAYER_NO_PLANE: 20,
    ERR_INVALID_PLANE: 21,
  },

  // Times and limits
  /** Seconds of the sit-down wait when matching (sent as 30000 ms). */
  MatchTimeOut: 30,
  /** Seconds of the cool-down after a rewarded ad. */
  AdCoolDownTime: 30,
  /** Seconds that must pass between two table-talk messages. */
  ChatSendInterval: 2,
  /** Seconds that must pass between two lobby-chat messages (team recruitment posts included). */
  MainChatSendInterval: 3,
  /** Seconds that must pass between two gifts to the same seat. */
  GiftSendInterval: 5,
  /** Length to which shown nicknames are cut. */
  NAME_MAX_LENGTH: 12,
  /** Shorter cut length of nicknames (profile window, report window). */
  NAME_LENGTH: 10,
  /** Most saved local games kept. */
  LoadSavedGamesIndexes: 10,
  /** Days of one unit of a time-limited good whose table row gives none. */
  GoodUnitUseTime: 1,
  /** Days of a gift good whose table row gives none. */
  GiftUseTime: 14,
  /** Count asked for when the treasure boxes are fetched. */
  FetcNum: 20,

  // Chat and emoji
  /** Emoji of the table talk. */
  EmojiNumber: 8,
  /** Emoji of the lobby chat. */
  MainChatEmojiNum: 18,
  /** Emoji per row of an emoji shelf. */
  EmojiLineNum: 4,
  /** Gifts per row of the gift shelf. */
  GiftLineNum: 4,
  /** Third part of a gift chat message whose gift was bought to be sent. */
  BuyGiftSendSign,
  /** Origin mark of a profile opened from the world chat. */
  FromWorldChat: 'FromWorldChat',
  /** Kinds of emoji. */
  EmojiType: {
    Common: 1,
    Dynamic: 2,
    Special: 3,
  },
  /** Kinds of table-talk entries. */
  ChatType: {
    Word: 1,
    Emoji: 2,
  },
  /** How a chat list scrolls after an update. */
  ChatScrollType: {
    ToTop: 1,
    ToBottom: 2,
    DontScroll: 3,
  },
  /** Currency of a charm gift. */
  CharmBuyType: {
    Coins: 1,
    Gem: 2,
  },
  /** Separates the parts of a gift chat message. */
  ChatMessageLinkSymbol,

  // Goods and shop
  /** Kinds of goods in the goods table. */
  goodsType: {
    Coins: 1,
    Bubble: 2,
    Dice: 3,
    Theme: 4,
    TreasureBox: 5,
    CashCard: 6,
    Prop: 7,
    ThemeEmoji: 8,
    LimitEmoji: 9,
    Gift: 10,
    Gem: 11,
  },
  /** Shop tabs. */
  ShopType: {
    Skin: 'Skin',
    Coins: 'Coins',
    Prop: 'Prop',
    Emoji: 'Emoji',
    Gem: 'Gem',
    Gift: 'Gift',
  },
  /** How a shop row is paid. */
  ShopBuyType: {
    Money: BUY_TYPE.BUY_TYPE_MONEY,
    Coins: BUY_TYPE.BUY_TYPE_BEAN,
    AD: BUY_TYPE.BUY_TYPE_AD,
    AD_BEAN: BUY_TYPE.BUY_TYPE_AD_BEAN,
    Gem: BUY_TYPE.BUY_TYPE_GEMSTONE,
  },
  labelType,
  /** Style id of the coin icon. */
  CoinDefaultUseId: 4,
  /** Item id of the lucky box. */
  LUCKY_BOX_ID: Goods.luckyBox,
  /** Item id that stands for the theme emoji. */
  THEME_EMOJI_ID: 999999999,

  // Sharing, experience and server destinations
  /** Kinds of the share-for-experience window. */
  SharePanelType: {
    streak: 1,
    pickChess: 2,
    noBeKick: 3,
    firstWin: 4,
    day: 5,
  },
  /** Item ids asked for as experience rewards of shares. */
  RequestExpID,
  /** First part of the storage key of a share reward that waits to be claimed. */
  RequestExp: 'RequestExp',
  /** Destination server type of the add-item request. */
  RequestExpSurID,
  /** Destination server type of the treasure-box requests. */
  TreasureChestSurID,
  /** Destination server type of the add-friends mission requests. */
  AddFriendsMissionSvrtype,
  /** Share channels. */
  ShareChannelId: {
    System: 0,
    Facebook: 1,
    Messenger: 2,
    WhatsApp: 3,
  },
  /** Environment number that the Instant Games build logs in with. */
  ConnectFBEnv: {
    fb_pro_server: 0,
    fb_test_server: 1,
  },
  /** Kind of login that the Android host reports. */
  OvraLoginType: {
    Facebook: 1,
    IOS: 2,
    Google: 3,
    Guest: 5,
  },
  /** Parts of the share query of the messenger mini-game boot path. */
  ParamType: {
    PelmMina: 'PelmMina',
  },
  ShareType: {
    Pelm: 3007,
  },
  InteractMode: {
    QRCode: 0,
    LinkClick: 1,
    ShortCutClick: 2,
  },
  /** Shipped configuration of the messenger mini-game. */
  LocalCfgFile: 'config/demo-config.json',

  // Identity, languages and versions
  /** Version of the web build and of builds outside Android. */
  GAME_VERSION: '2.2.8',
  /** Client type numbers of the player record. */
  CLIENT_TYPE: {
    APP_ANDROID: 64,
    MINI_VANTRYBUY: 128,
    MINI_PC: 139,
    MINI_ANDROID: 140,
    MINI_ZP: 152,
    MINI_IOS: 268,
  },
  /** Language numbers; "Language" is the storage key of the chosen one. */
  LanguageType: {
    Language: 'Language',
    Chinese: 1,
    English: 2,
    Hindi: 3,
    Indonesian: 4,
    French: 5,
    Arabic: 6,
    LatinAmericanSpanish: 7,
    BrazilianPortuguese: 8,
  },
  /** A/B test groups. */
  ABTestType: {
    A: 'A',
    B: 'B',
  },
  /** A/B test ids. */
  AbTestId: {
    Login: 1,
    NoviceChoice: 2,
    UserRetention: 3,
    RedEnvelope: 4,
  },
  /** Built-in avatars of the avatar picker; an avatar is chosen by its index. */
  HeadKeyArray: [
    'img_avatar_guest',
    'img_avatar_european_man_1',
    'img_avatar_european_man_2',
    'img_avatar_european_man_3',
    'img_avatar_european_man_4',
    'img_avatar_european_man_5',
    'img_avatar_european_man_6',
    'img_avatar_european_man_7',
    'img_avatar_european_man_8',
    'img_avatar_european_man_9',
    'img_avatar_european_women_1',
    'img_avatar_european_women_2',
    'img_avatar_european_women_3',
    'img_avatar_european_women_4',
    'img_avatar_indian_man_1',
    'img_avatar_indian_man_2',
    'img_avatar_indian_man_3',
    'img_avatar_indian_women_1',
    'img_avatar_indian_women_2',
    'img_avatar_indian_women_3',
  ],
  /** Avatar path used when a player has none. */
  defaultURL: 'image/img_avatar_guest',
  /** The configuration tables. */
  ConfigsType: configTables,
  /** Group asked for when the configuration tables are fetched from the server. */
  ConfigsGroupID: {
    GroupA: 3,
    GroupB: 4,
    GroupC: 5,
  },
  /** Kinds of announcement checks. */
  NoticeDataType: {
    notice_before_login: 1,
    notice_after_login: 2,
  },
  /** Storage key of the saved local games. */
  LoadSavedGamesObjects: 'LoadSavedGamesObjects',
  /** Names of storage keys; some readers append the user id or a test id. */
  LocalSavedData: {
    VSOnlinePlayers: 'VSOnlinePanelPlayersItem',
    PropsOnlinePlayers: 'PropsOnlinePanelPlayersItem',
    MiniMapOnlinePlayers: 'MiniMapOnlinePanelPlayersItem',
    ComputerPanelPlayersItem: 'ComputerPanelPlayersItem',
    ComputerPanelColorItem: 'ComputerPanelColorItem',
    ComputerPanelLevel: 'ComputerPanelLevel',
    FriendPanelColorItem: 'FriendPanelColorItem',
    LocalSelectModelItem: 'SavedSelectedModelType',
    LocalClassicDataOriginal: 'classicDataOriginal',
    LocalTeamUpData: 'teamUpData',
    AllowSound: 'AllowSound',
    AllowMusic: 'AllowMusic',
    GameComputerSaveData: 'GameComputerSaveData',
    NewFBLoginAward: 'NewFBLoginAward',
    OnlinePattern: 'OnlinePattern',
    OnlineGuideData: 'OnlineGuideData',
    GameLocalTotal: 'GameLocalTotal',
    IsOpenChat: 'IsOpenChat',
    isShowGoolePlayTimes: 'isShowGoolePlayTimes',
    IsFinishAge: 'isFinishAge',
    ABTestType: 'ABTestType',
    ABTestRandomType: 'ABTestRandomType',
    PropBuyHint: 'PropBuyHint',
    LastGameType: 'LastGameType',
  },
} as const;

/** Who sits in a seat. */
export const PLAYER_TYPE = {
  PT_NORMAL: 1,
  PT_ROBOT: 2,
} as const;
