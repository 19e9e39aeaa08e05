import { StateConfigModel } from '@/core/config/StateConfigModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { LoginType } from '@/core/const/PublicEnum';
import { UserLocalDataKey } from '@/core/const/UserLocalDataKey';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import { ServerTime } from '@/core/util/ServerTime';
import { random } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { type Entries, HostData } from './HostData';

const { LocalSavedData, ABTestType } = ConstDefine;

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The account has been forgotten; what belongs to it goes, too. */
    LoggedOut: undefined;
    /** The player has switched the chat on or off. */
    ChatSwitched: boolean;
  }
}

/** Who plays on this device: the account, the login, the answers about age and country, the consents. */
export class SessionModel extends DataModelBase {
  /** Result of the last login: 0 means logged in, -1 that none has ended. */
  loginRes = -1;
  /** The account as the storage gives it, which may be a text; 0 after a logout. */
  m_UserUin: number | string | undefined;
  m_UserNickName: string | undefined;
  /** Shown for a player without a name. */
  defaultUerNick = 'Offline';
  m_UserPotraitUrl: string | undefined;
  m_UserloginType: number = LoginType.OfflineLogin;
  m_LastOnlineLoginType: number | undefined;
  user_accountType: string | number = '7';
  isGuestPlayer = false;
  /** The player chose to play without the network. */
  isWorkOffline = false;
  /** The player was logged in when the network went away. */
  isWorkUserOffLine = false;
  /** He has logged in on another device, which must not be sent away without a touch of his on this one. */
  isElsewhere = false;
  /** The application runs for the first time on this device. */
  isFirstOpenMode = false;
  /** The framework runs against the internal servers. */
  curIsUseInnerConfig = false;
  isNewUser = false;
  /** The terms are accepted in the login windows. */
  isPrivacyPolicy = true;
  /** The terms were shown in this run. */
  isPrivacyPolicyPanel = false;
  /** The country that the server found, and the one that the player chose; 0 when unknown. */
  CountryID = 0;
  CustomCountryID = 0;
  cityId = 0;
  /** The age answer as a time in ms; -1 until it is known, 0 while the consent is missing. */
  BirthTime = -1;
  /** A shared room waits for the age and country answers. */
  IsEuropeanShareRoom = false;
  /** What reports tell of the A/B tests. */
  IsABTest = false;
  abtest_code = 0;
  /** Players out of a hundred who are drawn into group "A". */
  abTestRate = 50;
  /** The framework rests since the application went to the background. */
  isInterruptMirvo = false;
  isInBackground = false;
  /** Context in which the Instant Games host opened the game. */
  miniEntryType = '';
  /** Tells the Instant Games host that the country was asked for. */
  regionMark = { signKey: 'regionMark', signValue: 'True' };

  private readonly hostData = new HostData();

  /** What is known of the player's data at the Instant Games host. */
  get MyFbData(): Entries {
    return this.hostData.known;
  }

  /** The server's wall clock, ms since 1970. */
  get ServerTime(): number {
    return ServerTime.now();
  }
  set ServerTime(ms: number) {
    ServerTime.set(ms);
  }

  get userUin(): number | string | undefined {
    this.m_UserUin ??= LocalManager.getString(UserLocalDataKey.LocalData_Uin) ?? undefined;
    return this.m_UserUin;
  }
  set userUin(uin: number | string) {
    this.m_UserUin = uin;
    LocalManager.setString(UserLocalDataKey.LocalData_Uin, uin);
  }

  get userNickName(): string {
    this.m_UserNickName ??= LocalManager.getString(UserLocalDataKey.LocalData_NickName) ?? undefined;
    return this.m_UserNickName ?? this.defaultUerNick;
  }
  set userNickName(name: string) {
    this.m_UserNickName = name;
    LocalManager.setString(UserLocalDataKey.LocalData_NickName, name);
  }

  get userPotraitUrl(): string {
    this.m_UserPotraitUrl =
      LocalManager.getString(UserLocalDataKey.LocalData_PotraitUrl) ?? ConstDefine.defaultURL;
    return this.m_UserPotraitUrl;
  }
  set userPotraitUrl(address: string) {
    this.m_UserPotraitUrl = address;
    LocalManager.setString(UserLocalDataKey.LocalData_PotraitUrl, address);
  }

  /** A value of `LoginType`. */
  get userLoginType(): number {
    return this.m_UserloginType;
  }
  set userLoginType(type: number) {
    this.m_UserloginType = type;
    LocalManager.setString(UserLocalDataKey.LocalDate_LoginType, type);
  }

  /** He plays without the servers: by his own choice, or because they did not answer. */
  get isOffline(): boolean {
    return this.userLoginType === LoginType.OfflineLogin;
  }
  /** The servers know him. */
  get isLoggedIn(): boolean {
    return this.loginRes === 0;
  }
  /** He is logged in, and the device has a network. */
  get isOnline(): boolean {
    return this.isLoggedIn && !this.isOffline && MirvoFacade.getCore().isNetworkStateValid();
  }

  /** The kind of the last login that was not an offline one; guest when there was none. */
  get lastOnlineLoginType(): number {
    this.m_LastOnlineLoginType ||= Number(
      LocalManager.getString(UserLocalDataKey.LocalDate_lastOnlineType) ?? LoginType.GuestLogin,
    );
    return this.m_LastOnlineLoginType;
  }
  set lastOnlineLoginType(type: number) {
    this.m_LastOnlineLoginType = type;
    LocalManager.setString(UserLocalDataKey.LocalDate_lastOnlineType, type);
  }

  /** The age was asked for on this device. */
  get isLocalFinishAge(): boolean {
    return LocalManager.getString(LocalSavedData.IsFinishAge) === 'true';
  }
  set isLocalFinishAge(finished: boolean) {
    LocalManager.setString(LocalSavedData.IsFinishAge, finished);
  }

  /** The European rules on personal data hold for the player. */
  get isEuropeanPlayer(): boolean {
    const { isEuropean } = StateConfigModel;
    return host.isInstantGame() && (isEuropean(this.CountryID) || isEuropean(this.CustomCountryID));
  }

  /** The player's A/B group; drawn at the first reading, always "A" in the Instant Games build. */
  get abTestType(): string {
    if (host.isInstantGame()) return ABTestType.A;
    const stored = LocalManager.getString(LocalSavedData.ABTestType);
    if (stored !== null) return stored;
    const drawn = this.abTestRandomType();
    this.abTestType = drawn;
    return drawn;
  }
  set abTestType(type: string) {
    LocalManager.setString(LocalSavedData.ABTestType, type);
    MirvoFacade.getLogger().info(`GameInfoModel abTestType = ${type}`);
  }

  /** Draws an A/B group and stores the draw. */
  abTestRandomType(): string {
    const drawn = Math.floor(100 * random());
    const type = drawn < this.abTestRate ? ABTestType.A : ABTestType.B;
    LocalManager.setString(LocalSavedData.ABTestRandomType, type);
    MirvoFacade.getLogger().info(`GameInfoModel abTestRandomType drawn = ${drawn}`);
    return type;
  }

  /** The player has switched the chat on or off himself. */
  get hasChosenChat(): boolean {
    return LocalManager.getString(chatKey()) !== null;
  }

  /** Chat is on for this player. Switching it hides or shows what the others at the table say. */
  get isOpenChat(): boolean {
    return (LocalManager.getString(chatKey()) ?? 'true') === 'true';
  }
  set isOpenChat(open: boolean) {
    LocalManager.setString(chatKey(), open);
    MessageCenter.sendMessage('ChatSwitched', open, false);
  }

  /** Notes at the Instant Games host whether the country was asked for. */
  setRegionMark(wasAsked = true): void {
    const { signKey, signValue } = this.regionMark;
    this.setDataAsync({ [signKey]: wasAsked ? signValue : '' });
  }

  /** Tells whether this player was asked for it before, on whatever device. */
  readRegionMark(done: (isSet: boolean) => void): void {
    const { signKey, signValue } = this.regionMark;
    this.getDataAsync([signKey], (_read, entries) => done(entries?.[signKey] === signValue), 1);
  }

  /** Stores changed entries at the Instant Games host. */
  setDataAsync(entries?: Entries, done?: (stored: boolean) => void, attempts?: number): void {
    this.hostData.write(entries, done, attempts);
  }

  /** Reads entries from the Instant Games host. */
  getDataAsync(keys: string[], done?: (read: boolean, entries?: Entries) => void, attempts?: number): void {
    this.hostData.read(keys, done, attempts);
  }

  /** Forgets the account after a logout. */
  clearUserInfo(): void {
    this.hostData.known = {};
    this.m_UserloginType = 0;
    this.m_UserUin = 0;
    this.m_UserNickName = undefined;
    for (const key of ['LocalData_Uin', 'LocalData_NickName', 'LocalData_PotraitUrl']) {
      LocalManager.removeString(key);
    }
    MessageCenter.sendMessage('LoggedOut', undefined, false);
  }
}

const chatKey = () => `${LocalSavedData.IsOpenChat},${LocalManager.getUin()}`;

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    SessionModel: SessionModel;
  }
}
DataModelManager.register('SessionModel', SessionModel);
