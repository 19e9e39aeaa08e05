// Stands for the host that holds the game, in a page of the local server. The game starts when this is ready. It never
// gets into a release.

import { randomBytes } from '@/base/random';
import type { TextStore } from '@/base/storage';
import { browserStore } from '@/engine/web/storage';
import { QvByteArrayToHexStr } from '@/records/codec';
import { AndroidStandIn } from './AndroidStandIn';
import type { Ask, HostWorld } from './HostWorld';
import { InstantStandIn } from './InstantStandIn';
import { PageDialogs } from './PageDialogs';

const options = new URLSearchParams(location.search);
const player = options.get('player') ?? '1';

/** A part of the browser's store. */
function within(store: TextStore, prefix: string): TextStore {
  // Keys carry the prefix in the store and lose it again in `keys`, so what that lists can be
  // passed straight to `getItem`. With the prefix `host-1/`, the key `orders` is kept as
  // `host-1/orders`.
  return {
    getItem: (key) => store.getItem(prefix + key),
    setItem: (key, value) => store.setItem(prefix + key, value),
    removeItem: (key) => store.removeItem(prefix + key),
    keys: () =>
      store
        .keys()
        .filter((key) => key.startsWith(prefix))
        .map((key) => key.slice(prefix.length)),
  };
}

const ask: Ask = async (method, path, body) => {
  // Without a body, `body` stays undefined and fetch sends none, as GET demands. The status is not
  // looked at: the promise rejects when the network fails or the answer is not JSON, and callers
  // catch that.
  const answer = await fetch(path, { method, body: body && JSON.stringify(body) });
  return answer.json();
};

const store = browserStore();
const DEVICE = 'host-device';
// Made at the first visit and kept without a player's prefix, so all players in this browser share
// one device.
if (!store.getItem(DEVICE)) store.setItem(DEVICE, QvByteArrayToHexStr(randomBytes(16)));

const world: HostWorld = {
  device: store.getItem(DEVICE) ?? '',
  player,
  launch: options.get('launch') ?? '',
  store: within(store, `host-${player}/`),
  dialogs: new PageDialogs(),
  isOnline: () => navigator.onLine,
  ask,
};

// A further player has a store of his own; the game sees nothing of the first one's.
if (player !== '1') {
  const own = within(store, `player-${player}/`);
  // Storage can be read by its methods, by `length` and by listing its keys. `length` is counted
  // anew at each read, and other names are looked up in `own`. Object.keys lists a key only if its
  // descriptor is enumerable, and a proxy must call it configurable because the empty target has
  // no such property.
  const behave: ProxyHandler<object> = {
    get: (_target, name) => (name === 'length' ? own.keys().length : Reflect.get(own, name)),
    ownKeys: () => own.keys(),
    getOwnPropertyDescriptor: () => ({ configurable: true, enumerable: true }),
  };
  // Plain assignment would have no effect, as the browser's `localStorage` has no setter.
  Object.defineProperty(window, 'localStorage', { value: new Proxy({}, behave), configurable: true });
}

/**
 * The module waits here, so the settings below are complete when they are assigned. A failed
 * request leaves the key empty and does not stop the start.
 */
const publicKey = await ask('GET', '/cgi-bin/CommonMobileCGI/GetPublicKey').catch(() => '');
// The paths are served by this page's own server. For the log link only the first `http` of the
// origin is replaced, so http becomes ws and https becomes wss.
Object.assign(window, {
  'mirvo-boot-settings': {
    jsonConfigUrl: '/unity/cgi/TarvoUrlCfg.json',
    supportUrl: '/cgi-bin/CommonMobileCGI/Tarvo_Support_Interface',
    loginPublicKey: publicKey,
    forceHttps: false,
    logUploadUrl: '/varnok/cgi-bin/Varnok/Varnok_TransFile',
    logLinkUrl: `${location.origin.replace('http', 'ws')}/NewVarnokFerrin:443`,
    speedUrl: '/cgi-bin/r.cgi',
    attributeUrl: '/cgi-bin/data_report_collection',
    scriptErrorUrl: '/grelm/grelm',
    gatewayHost: location.host,
    loginHost: location.host,
  },
});

if (options.get('build') === 'web') {
  const host = new InstantStandIn(world);
  // Awaited before the globals are assigned, so whoever finds `FBInstant` finds a host that has
  // started.
  await host.start();
  Object.assign(window, {
    'mirvo-boot-config-isInFacebook': true,
    'mirvo-boot-timing': `the host was ready after ${Math.round(performance.now())} ms`,
    FBInstant: host.sdk,
    VantryFbIgPay: host.VantryFbIgPay,
    openPageInWebview: (address: string) => world.dialogs.openPage(address, true),
  });
} else {
  const host = new AndroidStandIn(world);
  Object.assign(window, { 'mirvo-boot-nativeBridge': host });
  // Hiding the tab stands for sending the app to the background, and showing it for coming back.
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) host.pause();
    else host.resume();
  });
}
