import type { Servers } from '../Servers';
import { Allowances } from './Allowance';
import { CloseCode, Connection, type Link } from './Connection';
import { Crowds } from './Crowds';
import type { Origin } from './origin';
import { Places } from './Places';
import { ReportLink } from './ReportLink';
import type { Listener } from './Session';

/** What the transport tells of a link. */
export interface LinkEvents {
  receive(bytes: Uint8Array<ArrayBuffer>): void;
  closed(): void;
}

/** Clients report on a link of its own how their logins went. */
const REPORTS = '/NewVarnokFerrin:443';

const refused: LinkEvents = { receive: () => {}, closed: () => {} };

/** Takes the links of players to the hall and to the game server, and those for reports. */
export class Gateway {
  /** How much each player may send, over all his links. */
  readonly messages: Allowances<number>;
  readonly crowds = new Crowds();
  /** Links that were opened, ever. */
  opened = 0;
  /** The links of those who are known. */
  private readonly byPlayer = new Map<number, Set<Connection>>();
  private readonly places: Places;
  /** Who has shown no ticket yet takes no place away from a player. */
  private readonly placesForStrangers: Places;
  /** Reports take no place away from a player. */
  private readonly placesForReports: Places;

  constructor(readonly servers: Servers) {
    const { links } = servers.settings;
    const { most, messagesPerSecond, burst } = links;
    // How fast they come is counted before.
    this.places = new Places(servers.clock, { ...links, comingAtOnce: most, comingPerSecond: most });
    this.placesForStrangers = new Places(servers.clock, links);
    this.placesForReports = new Places(servers.clock, links);
    this.messages = new Allowances(servers.clock, { perSecond: messagesPerSecond, burst });
  }

  connect(path: string, link: Link, origin: Origin): LinkEvents {
    const listener = this.listenerOf(path);
    const places = listener ? this.placesForStrangers : path === REPORTS ? this.placesForReports : undefined;
    const ended = places?.take(origin.address, () => own.end(CloseCode.refused));
    if (!ended) {
      link.close(CloseCode.refused);
      return refused;
    }
    const own = listener
      ? new Connection(this, listener, link, origin, ended)
      : new ReportLink(this.servers, link, ended);
    const { visits } = this.servers;
    return {
      receive: (bytes) => visits.of(origin.address, () => own.receive(bytes)),
      closed: () => visits.of(origin.address, () => own.closed()),
    };
  }

  /**
   * The place of a link that has shown whose it is, which is given back by a call; nothing when there is none. Nobody loses
   * a match that he plays already.
   */
  placeOf(connection: Connection): (() => void) | undefined {
    const { origin, uin } = connection;
    const isPlaying = () => this.servers.game.lockOf(uin) !== undefined;
    return this.places.take(origin.address, () => connection.end(CloseCode.refused), isPlaying);
  }

  /**
   * A link has shown whose it is. A player needs one to each server; where his line broke he has come again before the old
   * one was missed.
   */
  know(connection: Connection): void {
    const links = this.byPlayer.get(connection.uin) ?? new Set();
    this.byPlayer.set(connection.uin, links.add(connection));
    this.crowds.count(connection.origin.address, 1);
    const alike = [...links].filter(({ listener }) => listener === connection.listener);
    if (alike.length > this.servers.settings.links.mostPerPlayer) alike[0]?.close();
  }

  forget(connection: Connection): void {
    const links = this.byPlayer.get(connection.uin);
    if (!links?.delete(connection)) return;
    this.crowds.count(connection.origin.address, -1);
    if (links.size === 0) this.byPlayer.delete(connection.uin);
  }

  /** Ends all links of a player. */
  endLinks(uin: number): void {
    for (const connection of [...(this.byPlayer.get(uin) ?? [])]) connection.close();
  }

  private listenerOf(path: string): Listener | undefined {
    if (path === '/hall') return this.servers.hall;
    return path === `/gamesvr.${this.servers.settings.gameServerId}` ? this.servers.game : undefined;
  }
}
