import { expect, it } from 'vitest';
import { originOf } from '../../server/gateway/origin';

const proxies = ['10.0.0.1', '::1'];
const BEHIND = { address: '203.0.113.7', isEncrypted: true, country: 'DE' };

it.each([
  ['a player', '203.0.113.7', undefined, { address: '203.0.113.7' }],
  ['one who invents a proxy', '203.0.113.7', '127.0.0.1', { address: '203.0.113.7' }],
  ['behind the proxy', '::ffff:10.0.0.1', '203.0.113.7', BEHIND],
  ['behind two', '127.0.0.1', '203.0.113.7, 10.0.0.1', BEHIND],
  ['who names another', '10.0.0.1', '127.0.0.1, 203.0.113.7', BEHIND],
  ['a home', '2001:db8:0:7::1', undefined, { address: '2001:db8:0:7' }],
  ['the same home', '2001:db8::7:1:2:3:4', undefined, { address: '2001:db8:0:7' }],
])('knows where somebody is: %s', (_, remoteAddress, forwarded, origin) => {
  const headers = { 'x-forwarded-for': forwarded, 'x-forwarded-proto': 'https', 'x-country': 'de' };
  expect(originOf({ socket: { remoteAddress }, headers }, proxies)).toEqual(origin);
});
