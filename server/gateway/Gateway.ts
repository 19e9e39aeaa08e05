import type { Servers } from '../Servers';
import { CloseCode, Connection, type Link } from './Connection';
import type { Listener } from './Session';

/** What the transport tells of a link. */
export interface LinkEvents {
  receive(bytes: Uint8Array<ArrayBuffer>): void;
  closed(): void;
}

const refused: LinkEvents = { receive: () => {}, closed: () => {} };

/** Takes the links of players to the hall and to the game server. */
export class Gateway {
  private total = 0;
  private readonly byAddress = new Map<string, number>();

  constructor(readonly servers: Servers) {}

  connect(path: string, link: Link, address: string): LinkEvents {
    const { links } = this.servers.settings;
    const listener = this.listenerOf(path);
    if (!listener || this.total >= links.most || this.countOf(address) >= links.mostPerAddress) {
      link.close(CloseCode.refused);
      return refused;
    }
    this.count(address, 1);
    return new Connection(this, listener, link, listener === this.servers.game, () =>
      this.count(address, -1),
    );
  }

  private listenerOf(path: string): Listener | undefined {
    if (path === '/hall') return this.servers.hall;
    return path === `/gamesvr.${this.servers.settings.gameServerId}` ? this.servers.game : undefined;
  }

  private countOf(address: string): number {
    return this.byAddress.get(address) ?? 0;
  }

  private count(address: string, change: number): void {
    this.total += change;
    const count = this.countOf(address) + change;
    if (count > 0) this.byAddress.set(address, count);
    else this.byAddress.delete(address);
  }
}
