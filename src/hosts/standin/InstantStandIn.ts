import { clock } from '@/base/clock';
import { ACCOUNT_TYPE } from '@/protocol/heads';
import { NOT_DELIVERED_YET } from '../purchases';
import { guestOf, type HostAccount, type HostWorld, type Recorded, record } from './HostWorld';
import { Till } from './Till';

/** A refusal as the Instant Games host gives it. */
const refusal = (code: string) => ({ code, message: code });
const cancelled = () => Promise.reject(refusal('USER_INPUT'));

const videoSeconds = 5;

/** What a share shows; a post names its text in several languages. */
interface Shared {
  text?: string | { default: string };
  data?: { shareData?: string };
}

/** Stands for the Instant Games host where there is none; a player is known by his device and his number there. */
export class InstantStandIn {
  readonly calls: Recorded[] = [];
  private account: HostAccount = { openid: '', token: '', name: 'Player', photo: '' };
  private isVideoLoaded = false;
  /** With whom the player is in a conversation. */
  private partner: string | null = null;
  private readonly till: Till;

  constructor(private readonly world: HostWorld) {
    this.till = new Till(world, ACCOUNT_TYPE.facebook, async () =>
      this.account.openid ? this.account : undefined,
    );
  }

  /** Finds out who plays. Without the server nobody does, and logging in fails. */
  async start(): Promise<void> {
    const who = { kind: 'instant', device: guestOf(this.world) };
    const answer = (await this.world.ask('POST', '/host/login', who).catch(() => undefined)) as
      | HostAccount
      | undefined;
    if (answer?.openid) this.account = answer;
  }

  /** The global `FBInstant`. */
  readonly sdk = {
    initializeAsync: async () => {},
    setLoadingProgress: () => {},
    startGameAsync: async () => {},
    getSupportedAPIs: () => ['getRewardedVideoAsync', 'payments.getCatalogAsync'],
    getEntryPointData: () => (this.world.launch ? { shareData: this.world.launch } : null),
    getLocale: () => 'en_US',
    context: {
      getType: () => (this.partner === null ? 'SOLO' : 'THREAD'),
      getID: () => this.partner,
      chooseAsync: async () => this.talkTo('a friend', 'Whom do you want to play with?', 'A friend'),
      createAsync: async (id: string) => this.talkTo(id, 'Play with this friend?', 'Play'),
    },
    player: {
      getID: () => this.account.openid,
      getName: () => this.account.name,
      getPhoto: () => this.account.photo,
      getSignedPlayerInfoAsync: async (_payload: string) => {
        if (!this.account.openid) await this.start();
        if (!this.account.openid) throw refusal('NETWORK_FAILURE');
        const { openid, token } = this.account;
        return { getPlayerID: () => openid, getSignature: () => token };
      },
      getASIDAsync: async () => this.account.openid,
      getConnectedPlayersAsync: async () => {
        const friends = (await this.world.ask('GET', '/host/friends')) as (HostAccount & { id: string })[];
        return friends
          .filter(({ id }) => id !== this.account.openid)
          .map(({ id, name, photo }) => ({ getID: () => id, getName: () => name, getPhoto: () => photo }));
      },
      getDataAsync: async (keys: string[]) => {
        const data = this.readData();
        return Object.fromEntries(keys.filter((key) => key in data).map((key) => [key, data[key]]));
      },
      setDataAsync: async (entries: Record<string, unknown>) => {
        this.world.store.setItem('data', JSON.stringify({ ...this.readData(), ...entries }));
      },
      canSubscribeBotAsync: async () => true,
      subscribeBotAsync: async () => {},
    },
    canCreateShortcutAsync: async () => true,
    createShortcutAsync: async () => this.world.dialogs.note('A shortcut would be made now.'),
    shareAsync: async (payload: Shared) => this.share(payload),
    updateAsync: async (payload: Shared) => this.share(payload),
    getRewardedVideoAsync: async (_placement: string) => this.makeVideo(),
    logEvent: (name: string, value?: number, details?: Record<string, string>) => {
      record(this.calls, 'logEvent', [name, value, details]);
      return null;
    },
    quit: () => this.world.dialogs.close(),
  };

  /** The global `VantryFbIgPay`, which sells for the Instant Games build. */
  readonly VantryFbIgPay = (_options: object) => ({
    payOnReady: (done: () => void) => void clock.setTimeout(done, 0),
    checkPaymentEnv: () => true,
    queryProducts: async (done: (answer: object) => void) => {
      const prices = this.world.ask('POST', '/host/prices', {});
      const found = ((await prices.catch(() => [])) as { productId: string; price: string }[]) ?? [];
      done({ status: 1, catalog: found.map(({ productId, price }) => ({ productID: productId, price })) });
    },
    buyGoods: async (productId: string, done: (answer: { status: number }) => void) =>
      done({ status: (await this.till.sell(productId)) || 1 }),
    queryPurchases: (done: (answer: object) => void) =>
      done({
        status: 1,
        purchases: this.till.open.map((order) => ({ ...order, productID: order.productId })),
      }),
    resendPurchases: async (purchase: Till['open'][number], done: (answer: object) => void) =>
      done({ status: (await this.till.deliver(purchase)) ? 1 : NOT_DELIVERED_YET }),
  });

  private readData(): Record<string, unknown> {
    return JSON.parse(this.world.store.getItem('data') ?? '{}');
  }

  private async askOrCancel(question: string, options: string[]): Promise<void> {
    if ((await this.world.dialogs.choose(question, options)) === undefined) await cancelled();
  }

  /** Nobody is led into the conversation in which he is. */
  private async talkTo(partner: string, question: string, option: string): Promise<void> {
    await this.askOrCancel(question, [option]);
    if (partner === this.partner) throw refusal('SAME_CONTEXT');
    this.partner = partner;
  }

  private async share({ text = '', data }: Shared): Promise<void> {
    const launch = encodeURIComponent(data?.shareData ?? '');
    const link = `${globalThis.location?.pathname ?? ''}?build=web&player=2&launch=${launch}`;
    const words = typeof text === 'string' ? text : text.default;
    await this.askOrCancel(`${words}\n${link}`, ['Share']);
  }

  private makeVideo() {
    if (this.isVideoLoaded) throw refusal('ADS_TOO_MANY_INSTANCES');
    let isLoaded = false;
    return {
      loadAsync: async () => {
        if (!this.world.isOnline()) throw refusal('NETWORK_FAILURE');
        isLoaded = this.isVideoLoaded = true;
      },
      showAsync: async () => {
        if (!isLoaded) throw refusal('ADS_NOT_LOADED');
        isLoaded = this.isVideoLoaded = false;
        if (!(await this.world.dialogs.watch('Video', videoSeconds))) await cancelled();
      },
    };
  }
}
