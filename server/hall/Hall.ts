import { type QvStruct, record, type StructClass } from '@/mirvo/xerl';
import { answer, type Incoming, notice } from '../gateway/messages';
import type { Listener, Session } from '../gateway/Session';
import type { Servers } from '../Servers';

/** One reply, several under the same number, or none to a notice. */
type Reply = QvStruct | QvStruct[] | undefined;
type Service = (message: Incoming, session: Session) => Reply;

const Empty = record('Empty', {});

/** Everything around the matches. Each service takes the messages of its ids. */
export class Hall implements Listener {
  private readonly services = new Map<number, Service>();
  /** The link of each player who is there. */
  private readonly sessions = new Map<number, Session>();

  constructor(private readonly servers: Servers) {}

  /** Declares who answers a message. */
  serve<Request extends QvStruct>(
    id: number,
    requestClass: StructClass<Request>,
    work: (request: Request, session: Session) => Reply,
  ): void {
    if (this.services.has(id)) throw new Error(`message ${id} has a service already`);
    this.services.set(id, (message, session) => work(message.read(requestClass), session));
  }

  isOnline(uin: number): boolean {
    return this.sessions.has(uin);
  }

  /** Sends a notice to a player, if he is there. */
  notify(uin: number, id: number, record: QvStruct): void {
    this.sessions.get(uin)?.send(notice(id, record));
  }

  connected(session: Session): void {
    const former = this.sessions.get(session.uin);
    this.sessions.set(session.uin, session);
    former?.close();
  }

  /** Answers every request, whatever happens: a client tears its link down over one that stays open. */
  receive(session: Session, message: Incoming): void {
    const service = this.services.get(message.id);
    let reply: Reply = new Empty();
    try {
      if (service) reply = service(message, session);
      else this.servers.log('error', `nobody answers message ${message.id} of player ${session.uin}`);
    } catch (error) {
      this.servers.log('error', `message ${message.id} of player ${session.uin}: ${(error as Error).stack}`);
    }
    session.send(...[reply ?? []].flat().map((record) => answer(message, record)));
  }

  closed(session: Session): void {
    if (this.sessions.get(session.uin) === session) this.sessions.delete(session.uin);
  }
}
