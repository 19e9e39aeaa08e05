/*
 * Turns named reads and writes into text entries of the key-value store, by way of the functions
 * in `playerStore`. What differs from entry to entry is the scope, which the key alone decides: a
 * bare key belongs to the device, one with a user id to that player. Values come back as text
 * unless a getter parses them, and a missing entry gives null or the default written at the
 * getter. A write that the store refuses does not throw; `setString` logs it and returns false.
 * Several keys are spelled again in `resets`, which deletes them by name on a new day or week, so
 * both places have to change together.
 */
import { clock } from '@/engine';
import { SelfMap } from '../util/SelfMap';
import {
  addOne,
  addToList,
  getJson,
  getList,
  getNumber,
  getString,
  getUin,
  keepString,
  removeFromList,
  removeString,
  type Storable,
  setString,
} from './playerStore';
import { clearDayString, type DailyCounter, isToDay, removeEveryDay, removeEveryWeek } from './resets';

/** Keys that features use with the plain operations. */
export const LocalKey = {
  FirstEnterMiniGame: 'FirstEnterMiniGame',
  ClickMiniGameButtom: 'ClickMiniGameButtom',
  /** Not 0: payments in the Instant Games host are only trials. A tester's command in the chat sets it. */
  UzpjdqCctfllw: 'UzpjdqCctfllw',
  ClearDayCache: 'ClearDayCache',
} as const;

/** Where the owner's last room set-up is kept. */
export const PrivateRoomSaveData = 'PrivateRoomSaveData';

type Id = string | number;

/** Keeps a mark by storing the key under itself. */
const mark = (key: string) => setString(key, key);
/**
 * Compares with the key itself, so a missing entry or any other text under that key counts as not
 * marked.
 */
const isMarked = (key: string) => getString(key) === key;

/** Notes when this player saw a hint; the hint's getter gives that time in ms, or null. */
const noteTime = (key: string) => setString(key + getUin(), clock.now());
/**
 * Gives the time as text, because nothing parses it here; arithmetic on it needs a conversion
 * first.
 */
const timeOf = (key: string) => getString(key + getUin());

/**
 * Only the stored text "false" switches off, so a setting that was never touched is on.
 */
const isOn = (key: string) => getString(key) !== 'false';

/** Stores a counter of this player that the daily reset has to find. */
function setCount(id: Id, value: Storable, listKey: DailyCounter): void {
  // The player's id has to come last, because the daily reset finds a counter's owner by the end
  // of its key. Slot 3 of player 1001 gives "AdShowCount31001".
  const key = `${listKey}${id}${getUin()}`;
  setString(key, value);
  // The list under the bare counter name is shared by all players of the device. The reset deletes
  // the counters but leaves their names listed, so without this check a key would be added again
  // each day. Names are joined by commas, so an id must not contain one.
  const listed = getList(listKey);
  if (!listed.includes(key)) setString(listKey, [...listed, key].join(','));
}

/**
 * Null means that nothing was counted since the last reset, which a stored 0 does not; callers
 * that need no such difference add their own default.
 */
function getCount(id: Id, listKey: DailyCounter): number | null {
  return getNumber(`${listKey}${id}${getUin()}`);
}

/** The game's one door to the player's store on this device. */
export const LocalManager = {
  getUin,
  getString,
  setString,
  keepString,
  removeString,
  getJson,
  getCount,
  setCount,
  // The user id is appended to the key here, as "key1001" for player 1001. Before a login the id
  // is 0 and the bare key is used, so such a value is not found again under the player's key after
  // the login.
  setLocalData: (key: string, value: Storable) => setString(key, value, true),
  getLocalData: (key: string) => getString(key, true),

  removeEveryDay,
  removeEveryWeek,
  clearDayString,
  isToDay,

  // Settings
  get allowSound(): boolean {
    return isOn('AllowSound');
  },
  set allowSound(on: boolean) {
    setString('AllowSound', on);
  },
  get allowMusic(): boolean {
    return isOn('AllowMusic');
  },
  set allowMusic(on: boolean) {
    setString('AllowMusic', on);
  },
  /** English until another language was chosen. */
  getLanguageType: () => getNumber('Language') ?? 2,
  setLanguageType: (language: number) => setString('Language', language),
  // Off until switched on, as only "true" counts. The id is written into the key directly, so
  // before a login the entry is "UndoSwitch-0" and not the bare name.
  getUndoSwitch: () => getString(`UndoSwitch-${getUin()}`) === 'true',
  setUndoSwitch: (on: boolean) => setString(`UndoSwitch-${getUin()}`, on),
  // On only for a stored 1; a missing entry, 0 or any other number reads as off.
  getLocalTipsSwitch: () => getNumber('LocalTipsSwitch') === 1,
  setLocalTipsSwitch: (on: number) => setString('LocalTipsSwitch', on),
  getLocalPropsTipsSwitch: () => getNumber('LocalPropsTipsSwitch') === 1,
  setLocalPropsTipsSwitch: (on: number) => setString('LocalPropsTipsSwitch', on),

  // Last choices
  getFriendRoomType: () => getNumber('PreFriendRoomType'),
  setFriendRoomType: (type: number) => setString('PreFriendRoomType', type),
  getComputerType: () => getNumber('PreComputerType'),
  setComputerType: (type: number) => setString('PreComputerType', type),
  setQuickStart: (modeStarted: string) => setString('QuickStartSaveDate', modeStarted),

  // What happens only once. These getters tell whether it may still happen ...
  getLocalTipsTimes: () => !isMarked('LocalTipsTimes'),
  setLocalTipsTimes: () => mark('LocalTipsTimes'),
  getLocalPropsTipsTimes: () => !isMarked('LocalPropsTipsTimes'),
  setLocalPropsTipsTimes: () => mark('LocalPropsTipsTimes'),
  // Any stored value ends the permission, since only the entry's absence is tested; clearing the
  // entry allows the tip once more.
  getTakeOffTipsOnlyOnce: () => getString(`TakeOffTipsOnlyOnce-${getUin()}`) === null,
  setTakeOffTipsOnlyOnce: () => setString(`TakeOffTipsOnlyOnce-${getUin()}`, true),
  clearTakeOffTipsOnlyOnce: () => removeString(`TakeOffTipsOnlyOnce-${getUin()}`),
  getErrorShare: (uin: Id) => getString(`SaveErrorShare-${uin}`) === null,
  setErrorShare: (uin: Id) => setString(`SaveErrorShare-${uin}`, true),
  clearErrorShare: (uin: Id) => removeString(`SaveErrorShare-${uin}`),

  // ... and these whether it has happened.
  getLocalPropsUseTips: (itemId: Id) => isMarked(`setLocalPropsUseTips${itemId}`),
  // The "set" at the front is part of the stored key, and the getter spells it likewise. Changing
  // it in either place would make marks already stored unreadable.
  setLocalPropsUseTips: (itemId: Id) => mark(`setLocalPropsUseTips${itemId}`),
  // The id alone is the key: id 12 is kept as "12" under "12". It shares the key space with
  // everything else in the store and holds for the device, not for one player.
  getShareProps: (id: Id) => isMarked(String(id)),
  setShareProps: (id: Id) => mark(String(id)),
  clearShareProps: (id: Id) => removeString(String(id)),
  getShortcut: () => isMarked('FirstCreateShortcut'),
  setShortcut: () => mark('FirstCreateShortcut'),
  getChatInviteBubble: () => getString('ChatInviteBubble') !== null,
  setChatInviteBubble: () => setString('ChatInviteBubble', true),
  getLocalBubble: () => getString(`LocalBubble,${getUin()}`) !== null,
  setLocalBubble: () => setString(`LocalBubble,${getUin()}`, true),
  getXXLRuleShoWCount: () => getNumber('XXLRuleShoWCount', true) ?? 0,
  setXXLRuleShoWCount: (count: number) => setString('XXLRuleShoWCount', count, true),
  // Null again after the daily reset, which removes this key for the current player.
  getAddFriendEveryDayPop: () => getString('AddFriendActivityEveryDayPopup', true),
  setAddFriendEveryDayPop: () =>
    setString('AddFriendActivityEveryDayPopup', `AddFriendActivityEveryDayPop_${getUin()}`, true),

  // Bubbles that the player has closed
  getHideBubbleData: (name: string, uin: Id) => getString(`${name}${uin}`),
  // The bubble's id is the value, not part of the key, so one name and player remember only the
  // bubble closed last. It is read back as text, even when a number was given.
  setHideBubbleData: (name: string, bubbleId: Id, uin: Id) => setString(`${name}${uin}`, bubbleId),
  clearHideBubbleData: (name: string, uin: Id) => removeString(`${name}${uin}`),

  // When a hint was shown
  getTipsAddFriensGamePage: () => timeOf('TipsAddFriensGamePage'),
  setTipsAddFriensGamePage: () => noteTime('TipsAddFriensGamePage'),
  getTipsAddFriensGameOver: () => timeOf('TipsAddFriensGameOver'),
  setTipsAddFriensGameOver: () => noteTime('TipsAddFriensGameOver'),
  getTipsProfileAddFriens: () => timeOf('TipsProfileAddFriens'),
  setTipsProfileAddFriens: () => noteTime('TipsProfileAddFriens'),
  getTipsHereSendGift: () => timeOf('TipsHereSendGift'),
  setTipsHereSendGift: () => noteTime('TipsHereSendGift'),
  getTipsSendThisPlayerGift: () => timeOf('TipsSendThisPlayerGift'),
  setTipsSendThisPlayerGift: () => noteTime('TipsSendThisPlayerGift'),
  getTipsHereSendCoin: () => timeOf('TipsHereSendCoin'),
  setTipsHereSendCoin: () => noteTime('TipsHereSendCoin'),
  getTipsHereCollectMail: () => timeOf('TipsHereCollectMail'),
  setTipsHereCollectMail: () => noteTime('TipsHereCollectMail'),

  // Counts
  getLocalShowGoolePlaySwitch: (uin: Id) => getNumber(`isShowGoolePlayTimes,${uin}`) ?? 0,
  /** One more rate-us prompt shown. */
  setLocalShowGoolePlaySwitch: (uin: Id) => addOne(`isShowGoolePlayTimes,${uin}`),
  getPlayerStreak: (uin: Id) => getNumber(`SaveStreakTimes-${uin}`) ?? 0,
  /** One more win in a row. */
  setPlayerStreak: (uin: Id) => addOne(`SaveStreakTimes-${uin}`),
  clearPlayerStreak: (uin: Id) => removeString(`SaveStreakTimes-${uin}`),
  addComputerWinNum: () => addOne(`ComputerWinNum${getUin()}`),
  getOnlineSelectPanelCardQiPao: () => getNumber('OnlineSelectPanelCardQiPao', true) ?? 0,
  setOnlineSelectPanelCardQiPao: (count: number) => setString('OnlineSelectPanelCardQiPao', count, true),
  // The daily reset removes exactly this key for the current player, after which the count reads 0
  // again.
  getAutoShowSpinOnlyOne: () => getNumber(`AutoShowSpinOnlyOne${getUin()}`) ?? 0,
  /** Also leaves the key's name where the daily reset looks for it. */
  setAutoShowSpinOnlyOne(count = 0): void {
    const key = `AutoShowSpinOnlyOne${getUin()}`;
    setString(key, count);
    setString('AutoShowSpinOnlyOne', key);
  },
  getRobotProps: () => getNumber(`RobotProps${getUin()}`),
  setRobotProps: (value: number) => setString(`RobotProps${getUin()}`, value),
  getRobotClassic: () => getNumber(`RobotClassic${getUin()}`),
  setRobotClassic: (value: number) => setString(`RobotClassic${getUin()}`, value),

  // Ads
  /** Null until today's first count. */
  getAdConfirmAlertCount: (key: Id) => getCount(key, 'AdConfirmAlertCount'),
  setAdConfirmAlertCount: (key: Id, count: number) => setCount(key, count, 'AdConfirmAlertCount'),
  getAdShowCount: (slot: Id) => getCount(slot, 'AdShowCount') ?? 0,
  setAdShowCount: (slot: Id, count: number) => setCount(slot, count, 'AdShowCount'),
  getAdGameCount: (mode: Id) => getCount(mode, 'AdGameCount') ?? 0,
  setAdGameCount: (mode: Id, count: number) => setCount(mode, count, 'AdGameCount'),
  // Has to build the key just as `setCount` does. The name stays in the list of counters, so a
  // later count finds it there and does not add it twice.
  remomeAdGameCount: (mode: Id) => removeString(`AdGameCount${mode}${getUin()}`),
  getAppAdDateTime: (placement: Id) => getString(`AppAdDateTime${getUin()}_${placement}`),
  // The id stands before the placement here, as in "AppAdDateTime1001_5", and the key enters no
  // list. The daily reset therefore leaves it and the count below alone, and the stored day is
  // what tells how old that count is.
  setAppAdDateTime: (placement: Id, day: string) => setString(`AppAdDateTime${getUin()}_${placement}`, day),
  getAppAdShowCount: (placement: Id) => getNumber(`AppAdShowCount${getUin()}_${placement}`),
  setAppAdShowCount: (placement: Id, count: number) =>
    setString(`AppAdShowCount${getUin()}_${placement}`, count),
  /** When the cool-down began, in ms. */
  getAppAdCoolCdTime: (placement: Id) => getNumber(`AppAdCoolCdTime${getUin()}_${placement}`) ?? 0,
  setAppAdCoolCdTime: (placement: Id, ms: number) => setString(`AppAdCoolCdTime${getUin()}_${placement}`, ms),

  // A share reward that waits to be claimed
  getExpStatu: (uin: Id) => getNumber(`RequestExp-${uin}`) ?? 0,
  // The request id comes first and the player second, the reverse of the usual key and value
  // order. An id of 0 could not be told from no waiting reward, which the getter also gives as 0.
  setExpStatu: (requestId: number, uin: Id) => setString(`RequestExp-${uin}`, requestId),
  clearExpStatu: (uin: Id) => removeString(`RequestExp-${uin}`),

  // Chat
  getBlockPlayer: () => getList(`BlockPlayer,${getUin()}`),
  // The key carries the current player, the entry is the other one. Blocking 12 and then 7 stores
  // "12,7,", and blocking 12 again changes nothing. The list is read back as texts, so a numeric
  // id must be converted before it is looked up.
  setBlockPlayer: (uin: Id) => addToList(`BlockPlayer,${getUin()}`, uin),
  unBlockPlayer: (uin: Id) => removeFromList(`BlockPlayer,${getUin()}`, uin),
  getUnreadMsgList: () => getList(`UnreadMsg,${getUin()}`),
  setUnreadMsgList: (uin: Id) => addToList(`UnreadMsg,${getUin()}`, uin),
  removeUnreadMsg: (uin: Id) => removeFromList(`UnreadMsg,${getUin()}`, uin),
  /** The conversations with friends, by their user id. */
  getFriendChatMsg<Conversation>(): SelfMap<Id, Conversation> {
    // A missing or damaged text, or one without an `_elements` array, ends in an empty map. The
    // map is built anew at each call, so a change to it lasts only once it is handed to
    // `setFriendChatMsg`.
    const stored = getJson<{ _elements: { key: Id; value: Conversation }[] }>(`FriendChatMsg,${getUin()}`);
    return new SelfMap(Array.isArray(stored?._elements) ? stored._elements : []);
  },
  // Replaces all conversations of the current player at once, so a map holding only some of them
  // would drop the rest.
  setFriendChatMsg: (conversations: SelfMap<Id, unknown>) =>
    setString(`FriendChatMsg,${getUin()}`, JSON.stringify(conversations)),

  // Structures, as JSON texts
  getSaveAIUrlData: () => getString('AiHeadUrlData'),
  setSaveAIUrlData: (text: string) => setString('AiHeadUrlData', text),
  clearAIUrlData: () => removeString('AiHeadUrlData'),
  getGiftBagDay: () => getString('GiftBagDay2', true),
  setGiftBagDay: (text: string) => setString('GiftBagDay2', text, true),
  // With the id appended, as in "GiftBagWeek21001", the key matches the pattern by which the
  // weekly reset removes the entries of all accounts. The daily entries around it go for the
  // current player only.
  getGiftBagWeek: () => getString('GiftBagWeek2', true),
  setGiftBagWeek: (text: string) => setString('GiftBagWeek2', text, true),
  getAnnouncementEveryDayPop: () => getString('AnnouncementEveryDayPopup', true),
  setAnnouncementEveryDayPop: (text: string) => setString('AnnouncementEveryDayPopup', text, true),
};
