import { memoryStore, setStorage, type TextStore } from '@/base/storage';
import { storage } from '@/engine';
import { type HttpReply, platform } from '@/mirvo/platform';
import type { Incoming } from '../../../server/gateway/messages';
import type { Listener, Session } from '../../../server/gateway/Session';
import { time } from '../../../tests/harness';
import { servers } from '../../../tests/login/hosts';
import { host } from '../walk/device';
import { files } from '../walk/files';
import { calls } from './calls';

// What stands between the game and everybody else: each call passes, unless it is to go wrong.

/** Ms by which something late comes. */
const LATE = 20_000;

/** What a hotel answers until its guest has told his room. */
const LOGIN_PAGE = '<html>Welcome to our network</html>';

const ask = platform.request;
platform.request = (request, done) => {
  const failure = calls.note('web', request.url.replace(/^https?:\/\/[^/]*|\?.*/g, ''));
  if (!failure) return ask(request, done);
  let isOver = false;
  const end = (reply: Partial<HttpReply>) => {
    if (!isOver) done({ status: 0, text: '', ...reply });
    isOver = true;
  };
  if (request.timeout) time.setTimeout(() => end({ failure: 'timeout' }), request.timeout);
  const soon = (reply: Partial<HttpReply>) => time.setTimeout(() => end(reply), 10);
  if (failure === 'refused') soon({ failure: 'network' });
  if (failure === 'broken') soon({ status: 500, text: 'this did not work' });
  if (failure === 'not ours') soon({ status: 200, text: LOGIN_PAGE });
  if (failure === 'unheard') ask(request, () => end({ failure: 'network' }));
  if (failure === 'late') time.setTimeout(() => ask({ ...request, timeout: undefined }, end), LATE);
  return () => {
    isOver = true;
  };
};

files.onAsked = (path) => void calls.note('files', path);

const callHost = host.callStaticMethod;
host.callStaticMethod = (...call) => {
  const [, name, signature] = call;
  const go = () => Reflect.apply(callHost, host, call);
  // What gives something back is answered at once, or the device hangs.
  const failure = signature.endsWith('V') ? calls.note('host', name) : undefined;
  if (failure === 'late') time.setTimeout(go, LATE);
  return failure ? undefined : go();
};

/** Stands before one of the servers. */
function standBefore(to: 'hall' | 'room', server: Listener): void {
  const receive = server.receive.bind(server);
  const closed = server.closed.bind(server);
  const ended = new WeakSet<Session>();
  server.closed = (session: Session) => {
    ended.add(session);
    closed(session);
  };
  server.receive = (session: Session, message: Incoming) => {
    const failure = calls.note(to, String(message.id));
    const serve = () => receive(session, message);
    // A link that the player has given up meanwhile brings nothing any more.
    const serveLate = () => ended.has(session) || serve();
    if (!failure) serve();
    else if (failure === 'late') time.setTimeout(serveLate, LATE);
    else if (failure === 'broken') breakDown(serve);
    else {
      if (failure === 'unheard') beMute(session, serve);
      session.close();
    }
  };
}

/** Nothing of what the servers say arrives. */
function beMute(session: Session, serve: () => void): void {
  const own = session as { send?: unknown };
  own.send = () => {};
  serve();
  delete own.send;
}

/** Whatever the service wants to keep, the disk does not take. */
function breakDown(serve: () => void): void {
  const { accounts } = servers.servers;
  const own = accounts as { change?: unknown };
  own.change = () => {
    throw new Error('the disk is full');
  };
  serve();
  delete own.change;
}

/** Stands before the servers of now, and the store of the player's device, which has nothing but the lobby yet. */
export function standBetween(): void {
  files.forget();
  standBefore('hall', servers.servers.hall);
  standBefore('room', servers.servers.game);
  const store: TextStore = memoryStore(storage.keys().map((key) => [key, storage.getItem(key) ?? '']));
  setStorage({
    ...store,
    setItem(key, value) {
      // The player's number is in some of the keys.
      if (calls.note('store', key.replace(/\d{5,}/, '#')))
        throw new DOMException('full', 'QuotaExceededError');
      store.setItem(key, value);
    },
  });
}
