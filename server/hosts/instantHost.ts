import { createHmac, timingSafeEqual } from 'node:crypto';
import type { Clock } from '@/base/clock';
import type { Host } from './Host';

/** Ms for which a signature proves who somebody is. The game has a new one made for each login. */
const LIFE = 86_400_000;

/**
 * The Instant Games host. It signs what its players show, with a secret that only it and these servers know; so nobody
 * else has to be asked. Without the secret it knows nobody.
 */
export function instantHost(secretOf: () => string, clock: Clock): Host {
  return {
    whoIs(openid, token) {
      const { player_id: player, issued_at: issued } = signedContent(token, secretOf()) ?? {};
      const isFresh = clock.now() - Number(issued) * 1000 < LIFE;
      return player === openid && isFresh ? { kind: 'instant' } : undefined;
    },
    paidOrder(_openid, receipt) {
      const { payment_id: id, product_id: productId } = signedContent(receipt, secretOf()) ?? {};
      return typeof id === 'string' && typeof productId === 'string' ? { id, productId } : undefined;
    },
  };
}

/** What a text says that was signed with the secret: signature and content, both in Base64, with a point between them. */
function signedContent(text: string, secret: string): Record<string, unknown> | undefined {
  const [signature = '', content = ''] = text.split('.');
  const given = Buffer.from(signature, 'base64url');
  const right = createHmac('sha256', secret).update(content).digest();
  if (!secret || given.length !== right.length || !timingSafeEqual(given, right)) return undefined;
  return JSON.parse(Buffer.from(content, 'base64url').toString());
}
