import { clock } from '@/base/clock';
import { ACCOUNT_TYPE } from '@/protocol/heads';
import type { NativeBridge } from '../android/bridge';
import {
  accountOf,
  guestOf,
  type HostAccount,
  type HostWorld,
  people,
  type Recorded,
  record,
} from './HostWorld';
import { Till } from './Till';

type Args = (string | number | boolean)[];

/** A method of the application: its types, short, with S for a text; and what it does. */
type Method = readonly [signature: string, work: (...args: never[]) => unknown];

/** The session that the application remembers. */
interface Session {
  kind: 'Facebook' | 'Google' | 'Guest';
  account?: string;
}

interface Notice {
  title: string;
  content: string;
  fireTime: number;
}

const installed = ['com.android.vending', 'com.facebook.katana', 'com.facebook.orca', 'com.whatsapp'];
const CANCELLED = -1;
/** Answers come later, never inside the call, in ms. */
const soon = 20;
/** Until the game is seen again behind a window that closes, in ms. */
const backAfter = 200;
const videoLoadTime = 500;
const videoSeconds = 5;

const nothing = () => undefined;

/**
 * Stands for the Android application where there is none. It answers the exact calls of the game, as late as the
 * real one, and throws at a call that the real one does not have.
 */
export class AndroidStandIn implements NativeBridge {
  readonly calls: Recorded[] = [];

  private readonly till: Till;

  constructor(private readonly world: HostWorld) {
    this.till = new Till(
      world,
      ACCOUNT_TYPE.ovra,
      async () => this.session && this.askLogin(this.session.kind, this.session.account),
    );
  }

  callStaticMethod(_className: string, name: string, signature: string, ...args: Args): unknown {
    const method = (this.methods as Record<string, Method | undefined>)[name];
    if (!method) throw new Error(`the application has no method ${name}`);
    const [expected, work] = method;
    if (signature.replaceAll('Ljava/lang/String;', 'S') !== expected || !fits(expected, args)) {
      throw new Error(`${name} is ${expected}, not ${signature} with ${args.map((arg) => typeof arg)}`);
    }
    record(this.calls, name, args);
    return Reflect.apply(work, this, args);
  }

  /** The player leaves the application, and comes back. */
  pause(): void {
    this.tell('onPause');
  }
  resume(): void {
    this.tell('onResume');
    this.showDueNotices();
  }

  /** Somebody opens a link to the game while it runs. */
  openLink(launch: string): void {
    this.world.launch = launch;
    this.tell('onNewIntent');
  }

  /** A window of the application lies over the game, which rests. As on a phone, it answers before the game is back. */
  private async inWindow(work: () => Promise<void>): Promise<void> {
    this.tell('onPause');
    await work();
    this.tellAfter(backAfter, 'onResume');
  }

  private readonly methods = {
    Prepare_FBLogin: ['()V', () => this.inWindow(() => this.login('Facebook'))],
    Prepare_GoogleLogin: ['()V', () => this.inWindow(() => this.login('Google'))],
    Prepare_GuestLogin: ['()V', () => this.login('Guest')],
    QuickLogin: ['(S)V', (kind: Session['kind']) => this.loginAgain(kind)],
    Bind_FBAccount: ['()V', () => this.inWindow(() => this.bind())],
    LoginOut: ['()V', () => this.logout()],
    ShareFriend: ['(IISSSSS)V', (...share: string[]) => this.inWindow(() => this.share(share))],
    InviteFriend: ['(SS)V', () => this.tell('onInviteFriend')],
    GetFriendsList: ['()V', () => this.tell('onGetFriendList', [])],
    LoadNoticeData: [
      '(II)V',
      () => this.tell('onLoadNoticeData', { nuboRetCode: 1, noticesNum: 0, noticesList: [] }),
    ],
    ShowNotice: ['()V', nothing],
    CheckAPPInstall: ['(S)Z', (name: string) => installed.includes(name)],
    CheckNetworkState: ['()Z', () => this.world.isOnline()],
    getAPNType: ['()I', () => (this.world.isOnline() ? 5 : 0)],
    GetDeviceModel: ['()S', () => 'Browser'],
    GetAndroidVersion: ['()S', () => '14'],
    GetVersionName: ['()S', () => '2.2.8'],
    GetIsFirstOpenMode: ['()Z', () => this.world.store.getItem('opened') === null],
    SetFirstOpenMode: ['()V', () => this.world.store.setItem('opened', '1')],
    CloseSplashScreen: ['()V', nothing],
    GetDeviceToken: ['()S', () => `local-${this.world.player}`],
    GetUnVarnishedInfo: ['()S', () => this.world.launch],
    GetPermissions: ['(S)V', () => this.tell('onGetPermissions', 1)],
    OpenWithWebview: [
      '(SSI)V',
      (url: string, query: string, toolbar: number) =>
        this.inWindow(() => this.world.dialogs.openPage(url + query, toolbar === 1)),
    ],
    OpenGoogleStore: ['()V', () => this.world.dialogs.note('Here the store would open.')],
    onExitGame: ['()V', () => this.world.dialogs.close()],
    EventTracking: ['(SS)V', nothing],
    NuboEventReport: ['(SSS)V', nothing],
    SetScreenName: ['(S)V', nothing],
    SetUserProperty: ['(S)V', nothing],
    VantryInit: ['(SSSSSSSSZ)V', () => this.openShop()],
    GetVantryPayInfo: ['(S)V', (products: string) => this.tellPrices(products)],
    VantryPay: ['(SSSSSSSSS)V', (...order: string[]) => this.inWindow(() => this.pay(order.at(-1) ?? ''))],
    initAds: ['()V', nothing],
    initInterstitialAds: ['()V', nothing],
    initBannerAds: ['()V', nothing],
    loadRewardedVideoAd: ['(S)V', () => this.loadVideo()],
    onShowRewardedAds: ['()V', () => this.inWindow(() => this.showVideo())],
    onLoadInterstitialAd: ['(S)V', () => this.tell('onLoadInterstitialAdRes', [0, ''])],
    onShowInterstitialAd: ['()V', () => void this.world.dialogs.watch('Advertisement', 1)],
    onLoadBannerAd50: ['(S)V', (key: string) => this.showBanner(50, key)],
    onLoadBannerAd250: ['(S)V', (key: string) => this.showBanner(250, key)],
    onCloseBannerAd: ['()V', () => this.world.dialogs.banner(0)],
    AddLocalPush: ['(S)V', (notices: string) => this.world.store.setItem('notices', notices)],
    CleanLocalPush: [
      '()V',
      () => {
        this.world.store.removeItem('notices');
        this.tell('OnCleanLoadPush', 1);
      },
    ],
  } satisfies Record<string, Method>;

  /** Calls the game back. */
  private tell(operation: string, ...answer: unknown[]): void {
    this.tellAfter(soon, operation, ...answer);
  }

  private tellAfter(delay: number, operation: string, ...answer: unknown[]): void {
    clock.setTimeout(() => {
      const manager = Reflect.get(globalThis, 'OvraManager')?.getInstance();
      Reflect.get(manager, operation).apply(manager, answer);
    }, delay);
  }

  // Login

  private get session(): Session | undefined {
    return JSON.parse(this.world.store.getItem('session') ?? 'null') ?? undefined;
  }

  private async login(kind: Session['kind'], known?: Session): Promise<void> {
    const account = kind === 'Guest' ? undefined : (known?.account ?? (await this.chooseAccount(kind)));
    if (kind !== 'Guest' && account === undefined) {
      this.tell('OnOvraLogin', 0, [0]);
      return;
    }
    const player = await this.askLogin(kind, account);
    if (!player) {
      this.tell('OnOvraLogin', 0, [0]);
      return;
    }
    this.world.store.setItem('session', JSON.stringify({ kind, account }));
    const { openid, token, photo } = player;
    const data = account ? [1, openid, token, account, photo] : [1, openid, token, '0'];
    this.tell('OnOvraLogin', 1, data);
  }

  private async chooseAccount(kind: string): Promise<string | undefined> {
    const index = await this.world.dialogs.choose(`${kind}: who are you?`, people);
    return index === undefined ? undefined : people[index];
  }

  /** A guest is known by his device. */
  private async askLogin(kind: Session['kind'], person?: string): Promise<HostAccount | undefined> {
    const account = person && accountOf(this.world, person);
    const who = { kind: kind.toLowerCase(), device: guestOf(this.world), account };
    const answer = (await this.world.ask('POST', '/host/login', who).catch(() => undefined)) as
      | HostAccount
      | undefined;
    return answer?.openid ? answer : undefined;
  }

  private loginAgain(kind: Session['kind']): void {
    const { session } = this;
    if (kind === 'Guest') void this.login(kind);
    else if (session?.kind === kind) void this.login(kind, session);
    else void this.inWindow(() => this.login(kind));
  }

  private async bind(): Promise<void> {
    const account = await this.chooseAccount('Facebook');
    const guest = account && (await this.askLogin('Guest'));
    if (!account || !guest) {
      this.tell('OnBind_FBAccount', 0, [0, '', CANCELLED]);
      return;
    }
    const { openid, token } = guest;
    const binding = { openid, token, account: accountOf(this.world, account) };
    const asked = this.world.ask('POST', '/host/bind', binding);
    const answer = (await asked.catch(() => ({ result: CANCELLED }))) as { result: number } & HostAccount;
    if (answer.result !== 0) {
      this.tell('OnBind_FBAccount', 0, [0, '', answer.result]);
      return;
    }
    this.world.store.setItem('session', JSON.stringify({ kind: 'Facebook', account }));
    // The servers hear of it before the game does, which then asks them what has changed.
    const news = { plattype: ACCOUNT_TYPE.ovra, openid, token: answer.token };
    await this.world.ask('POST', '/host/player', news).catch(() => undefined);
    this.tell('OnBind_FBAccount', 1, [1, openid, 0, '', answer.token, account, answer.photo]);
  }

  private logout(): void {
    this.world.store.removeItem('session');
    this.tell('OnOvraLogout', 1);
  }

  // What the player sees

  private async share([, , title, content, link]: string[]): Promise<void> {
    // Another player of this machine can follow it, too.
    const launch = encodeURIComponent(link?.slice(link.lastIndexOf('?') + 1) ?? '');
    const here = `${globalThis.location?.pathname ?? ''}?player=2&launch=${launch}`;
    const choice = await this.world.dialogs.choose(`${title}\n${content}\n${here}`, ['Share', 'It fails']);
    this.tell('onShareFriend', choice === undefined ? 0 : choice === 0 ? 1 : 3);
  }

  private loadVideo(): void {
    const answer = this.world.isOnline() ? [0, ''] : [2, 'no network'];
    this.tellAfter(videoLoadTime, 'onLoadAdsStatus', answer);
  }

  private async showVideo(): Promise<void> {
    const seen = await this.world.dialogs.watch('Video', videoSeconds);
    this.tell('onRewardedAdsClose', seen ? 1 : 0);
  }

  private showBanner(height: number, key: string): void {
    this.world.dialogs.banner(height);
    this.tell('onLoadBannerAdRes', [0, '']);
    this.tell('onShowBannerAdRes', key);
  }

  private async tellPrices(products: string): Promise<void> {
    const asked = this.world.ask('POST', '/host/prices', { products: products.split('&') });
    const productInfo = await asked.catch(() => undefined);
    this.tell('OnGetVantryPayInfo', productInfo ? { ret: '0', productInfo } : { ret: '-1' });
  }

  /** What was paid for in an earlier run, and never came, comes now. */
  private async openShop(): Promise<void> {
    for (const order of this.till.open) await this.till.deliver(order);
    this.tell('OnVantryInitCallBack', this.till.open.length === 0 ? 0 : -1);
  }

  /** The server credits what was paid before the game hears of it. Nobody pays again for what has not come. */
  private async pay(productId: string): Promise<void> {
    const paid = this.till.open.find((order) => order.productId === productId);
    const result = await (paid ? this.till.hand(paid) : this.till.sell(productId));
    this.tell('OnVantryPay', result, productId);
  }

  private showDueNotices(): void {
    const notices: Notice[] = JSON.parse(this.world.store.getItem('notices') ?? '[]');
    const [due] = notices.filter(({ fireTime }) => fireTime <= clock.now());
    if (due) this.world.dialogs.note(`${due.title}: ${due.content}`);
  }
}

/** Whether arguments are of the types that a short signature names. */
function fits(signature: string, args: Args): boolean {
  const kinds = { S: 'string', I: 'number', Z: 'boolean' };
  const types = [...signature.slice(1, signature.indexOf(')'))].map(
    (type) => kinds[type as keyof typeof kinds],
  );
  return types.length === args.length && args.every((arg, index) => typeof arg === types[index]);
}
