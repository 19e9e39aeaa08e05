import { msgid } from '@/protocol/msgid';
import { CNotifyLogin } from '@/protocol/platform/appStatus';
import { CNotifyPunishInfoMsgPara, serverTime } from '@/protocol/platform/clientCommand';
import { CNtfMoneyChangeMsg, MoneyChangeType } from '@/protocol/platform/postSvr';
import type { Request } from '@/protocol/request';
import { type ContentsOf, type QvProtocol, type QvStruct, record, type StructClass } from '@/records';
import { bannedUntil } from '../accounts/bans';
import { answer, DamagedMessage, type Incoming, notice, type Outgoing } from '../gateway/messages';
import type { Listener, Session } from '../gateway/Session';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import { inPortions } from './inPortions';

/** One reply, several under the same number, or none to a notice. */
type Reply = QvStruct | QvStruct[] | undefined;
type Service = (message: Incoming, session: Session) => Reply;

/** Answers what could not be served: nobody knows how much of it was done, so the game asks how things stand. */
const Failure = record('Failure', {});

/** Everything around the matches. Each service takes the messages of its ids. */
export class Hall implements Listener {
  /** Faults that a test wants: messages without an answer, and ms by which answers are late. */
  readonly switches = { silent: new Set<number>(), delay: 0 };
  private readonly services = new Map<number, Service>();
  /** The link of each player who is there. */
  private readonly sessions = new Map<number, Session>();
  /** Hears of every sign of life on a link. */
  heard: (session: Session) => void = () => {};

  constructor(private readonly servers: Servers) {}

  /** Declares who answers a request. The work gives what the answer is to hold. */
  answer<Ask extends QvProtocol, Answer extends QvStruct>(
    request: Request<Ask, Answer>,
    work: (ask: Ask, session: Session) => ContentsOf<Answer>,
  ): void {
    this.serve(request.MsgID, request, (ask, session) => {
      const reply = new request.answer() as Answer & { fill(contents: ContentsOf<Answer>): Answer };
      return reply.fill(work(ask, session));
    });
  }

  /** As `answer`, for messages whose records don't know what answers them. */
  serve<Ask extends QvStruct>(
    id: number,
    askClass: StructClass<Ask>,
    work: (ask: Ask, session: Session) => Reply,
  ): void {
    if (this.services.has(id)) throw new Error(`message ${id} has a service already`);
    const { name } = new askClass().layout;
    const { servers } = this;
    this.services.set(id, (message, session) =>
      servers.during(name, () => work(message.read(askClass), session)),
    );
  }

  isOnline(uin: number): boolean {
    return this.sessions.has(uin);
  }

  /** The link of a player who is there. */
  sessionOf(uin: number): Session | undefined {
    return this.sessions.get(uin);
  }

  /** Everybody who is there. */
  get online(): number[] {
    return [...this.sessions.keys()];
  }

  /** Sends a notice to a player, if he is there. */
  notify(uin: number, id: number, record: QvStruct): void {
    this.send(uin, notice(id, record));
  }

  /** Sends messages to a player; false when he is not there. */
  send(uin: number, ...messages: Outgoing[]): boolean {
    const session = this.sessions.get(uin);
    session?.send(...messages);
    return session !== undefined;
  }

  /** A player's coins have changed: his client asks for them. */
  tellCoins(uin: number): void {
    this.tellChange(uin, MoneyChangeType.E_DONNER_CHANGE);
  }

  /** His goods have changed, gems included. */
  tellItems(uin: number): void {
    this.tellChange(uin, MoneyChangeType.E_ITEM_CHNAGE);
  }

  tellAll(uin: number): void {
    this.tellCoins(uin);
    this.tellItems(uin);
  }

  private tellChange(uin: number, m_shMoneyType: number): void {
    this.notify(uin, msgid.ID_S2S_MONEY_CHANGE, new CNtfMoneyChangeMsg().fill({ m_shMoneyType }));
  }

  /** He must say nothing, until a time in seconds since 1970. */
  tellMute(uin: number, until: number): void {
    const mute = new CNotifyPunishInfoMsgPara().fill({ Uin: uin, IsPunish: 1, Reserver: until });
    this.notify(uin, msgid.ID_S2C_NOTIFY_PUNISH_INFO, mute);
  }

  tellTime(uin: number): void {
    const time = serverTime(secondsOf(this.servers.clock));
    this.notify(uin, msgid.ID_S2C_NOTIFE_CLIENT_EXE_COMMOND, time);
  }

  /** Something has changed that games believe since their login. Who is told the time unasked looks anew. */
  tellNews(): void {
    inPortions(this.servers.clock, this.online, (uin) => this.tellTime(uin));
  }

  /** Ends a player's link; his client comes back by itself. */
  drop(uin: number): void {
    this.sessions.get(uin)?.close();
  }

  connected(session: Session): void {
    const former = this.sessions.get(session.uin);
    if (former && former.number > session.number) {
      session.close();
      return;
    }
    this.sessions.set(session.uin, session);
    former?.close();
  }

  /**
   * Answers every request, whatever happens: a client tears its link down over one that stays open. Who is kept out of
   * the game only hears that he is, when he says that he has come.
   */
  receive(session: Session, message: Incoming): void {
    const { silent, delay } = this.switches;
    this.heard(session);
    if (silent.has(message.id)) return;
    if (message.id !== CNotifyLogin.MsgID && bannedUntil(this.servers, session.uin, 'game')) {
      session.send(answer(message, new Failure()));
      return;
    }
    const service = this.services.get(message.id);
    const serve = () => {
      try {
        if (!service) throw new Error('nobody answers it');
        const records = [service(message, session) ?? []].flat();
        session.send(...records.map((record) => answer(message, record)));
      } catch (error) {
        const level = error instanceof DamagedMessage ? 'warn' : 'error';
        this.servers.log(level, `message ${message.id} of player ${session.uin}: ${(error as Error).stack}`);
        session.send(answer(message, new Failure()));
      }
    };
    if (delay > 0) this.servers.clock.setTimeout(serve, delay);
    else serve();
  }

  /** The player is not there any more, even if his link still stands; unless he has come back by another. */
  closed(session: Session): void {
    if (this.sessions.get(session.uin) === session) this.sessions.delete(session.uin);
  }
}
