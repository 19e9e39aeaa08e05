import { randomBytes } from '@/base/random';
import { QvByteArrayToHexStr } from '@/records/codec';
import { CANCELLED, NOT_DELIVERED_YET } from '../purchases';
import type { HostAccount, HostWorld } from './HostWorld';

const FAILED = -1;

interface Order {
  id: string;
  productId: string;
}

/** Where a host sells for money. What was paid for is kept until the server has delivered it, so that none is lost. */
export class Till {
  constructor(
    private readonly world: HostWorld,
    /** Of its players' accounts. */
    private readonly plattype: number,
    private readonly findPayer: () => Promise<HostAccount | undefined>,
  ) {}

  /** What was paid for and has not been delivered yet. */
  get open(): Order[] {
    return JSON.parse(this.world.store.getItem('orders') ?? '[]');
  }

  /** 0 when the player got it, or else why not. */
  async sell(productId: string): Promise<number> {
    const options = ['Buy', 'It fails'];
    const choice = await this.world.dialogs.choose(`Buy ${productId}? No money is taken.`, options);
    if (choice !== 0) return choice === undefined ? CANCELLED : FAILED;
    const order = { id: QvByteArrayToHexStr(randomBytes(8)), productId };
    this.keep([...this.open, order]);
    return this.hand(order);
  }

  /** 0 when the player got what he has paid for, or else why not. */
  async hand(order: Order): Promise<number> {
    if (await this.deliver(order)) return 0;
    return this.open.some(({ id }) => id === order.id) ? NOT_DELIVERED_YET : FAILED;
  }

  /** Has the server hand it out, which it does once, however often it is asked. */
  async deliver({ id, productId }: Order): Promise<boolean> {
    const payer = await this.findPayer();
    if (!payer) return false;
    const { openid, token } = payer;
    const receipt = JSON.stringify({ id, productId });
    const asked = this.world.ask('POST', '/host/pay', { plattype: this.plattype, openid, token, receipt });
    const answer = (await asked.catch(() => undefined)) as { result: number } | undefined;
    if (!answer) return false;
    this.keep(this.open.filter((order) => order.id !== id));
    return answer.result === 0;
  }

  private keep(orders: readonly Order[]): void {
    this.world.store.setItem('orders', JSON.stringify(orders));
  }
}
