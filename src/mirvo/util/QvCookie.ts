import { decodeLoosely } from '@/base/decodeLoosely';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';

/** Keeps texts by name for the services of the page's host. */
export interface QvCookie {
  getItem(name: string): string | null;
  /** `expiry`: seconds, a date or its text; without it the entry ends with the session. */
  setItem(
    name: string,
    value: string,
    expiry?: number | string | Date,
    path?: string,
    domain?: string,
    raw?: boolean,
    secure?: boolean,
  ): boolean;
  removeItem(name: string, path?: string, domain?: string): boolean;
  hasItem(name: string): boolean;
  keys(): string[];
  /** All entries as one text, "name=value; name=value". */
  getRawCookieString(): string;
  clearAllCookies(path?: string, domain?: string): void;
}

const reservedNames = /^(?:expires|max-age|path|domain|secure)$/i;

function expiryPart(expiry: number | string | Date | undefined): string {
  if (expiry === Number.POSITIVE_INFINITY) return '; expires=Fri, 31 Dec 2199 23:59:59 GMT';
  if (typeof expiry === 'number') return `; max-age=${expiry}`;
  if (expiry instanceof Date) return `; expires=${expiry.toUTCString()}`;
  return expiry ? `; expires=${expiry}` : '';
}

function placePart(path: string | undefined, domain: string | undefined): string {
  return (domain ? `; domain=${domain}` : '') + (path ? `; path=${path}` : '');
}

/** The cookies of the page, as they stand: name and value still encoded. */
function pageCookies(): { name: string; value: string }[] {
  return document.cookie
    .split(';')
    .filter((item) => item.trim() !== '')
    .map((item) => {
      const [name = '', ...value] = item.split('=');
      return { name: name.trim(), value: value.join('=').trim() };
    });
}

function writeCookie(text: string): void {
  // biome-ignore lint/suspicious/noDocumentCookie: the newer store is asynchronous and not everywhere
  document.cookie = text;
}

/** The cookies of a web page. */
export class QvWebCookie implements QvCookie {
  getItem(name: string): string | null {
    const cookies = pageCookies();
    const named = cookies.filter((cookie) => cookie.name === encodeURIComponent(name));
    const found = named[0] === cookies[0] ? named[0] : named.at(-1);
    return name && found ? decodeLoosely(found.value) || null : null;
  }

  setItem(
    name: string,
    value: string,
    expiry?: number | string | Date,
    path?: string,
    domain?: string,
    raw = false,
    secure = false,
  ): boolean {
    if (!name || reservedNames.test(name)) return false;
    const pair = raw ? `${name}=${value}` : `${encodeURIComponent(name)}=${encodeURIComponent(value)}`;
    // Session tickets are kept here: on an https page they never leave it unencrypted.
    const isSecure = secure || platform.location()?.protocol === 'https:';
    writeCookie(pair + expiryPart(expiry) + placePart(path, domain) + (isSecure ? '; secure' : ''));
    return true;
  }

  removeItem(name: string, path?: string, domain?: string): boolean {
    if (!this.hasItem(name)) return false;
    const past = '; expires=Thu, 01 Jan 1970 00:00:00 GMT';
    writeCookie(`${encodeURIComponent(name)}=${past}${placePart(path, domain)}`);
    return true;
  }

  hasItem(name: string): boolean {
    return name !== '' && pageCookies().some((cookie) => cookie.name === encodeURIComponent(name));
  }

  keys(): string[] {
    return pageCookies().map((cookie) => decodeLoosely(cookie.name));
  }

  getRawCookieString(): string {
    return document.cookie;
  }

  clearAllCookies(path?: string, domain?: string): void {
    mirvo.logger.info(`delete all cookie key in path: ${path} ,domain: ${domain}`);
    for (const name of this.keys()) this.removeItem(name, path, domain);
  }
}

/** Entries that last as long as the program, for hosts without cookies. */
export class QvNativeCookie implements QvCookie {
  private readonly values = new Map<string, string>();

  getItem(name: string): string | null {
    return this.values.get(name) ?? null;
  }

  setItem(name: string, value: string): boolean {
    this.values.set(name, value);
    return true;
  }

  removeItem(name: string): boolean {
    return this.values.delete(name);
  }

  hasItem(name: string): boolean {
    return Boolean(this.values.get(name));
  }

  keys(): string[] {
    return [...this.values.keys()];
  }

  getRawCookieString(): string {
    return [...this.values].map(([name, value]) => `${name}=${value}`).join('; ');
  }

  clearAllCookies(): void {
    this.values.clear();
  }
}
