import { QvExtractDomainFromURL, ReplacePrefix } from '../util/urls';

/** What becomes of an address or host: only its scheme changes, or this text takes its place too. */
type Entry = true | string;

export interface HttpsMapConfig {
  /** The platform's proxy for services that know no encryption. */
  ProxyURL?: string;
  /** By whole address. */
  URLMap?: Record<string, Entry>;
  /** By host. */
  DomainMap?: Record<string, Entry>;
}

/** Leads the addresses of known services to their encrypted form. */
export class QvHttpsMap {
  private readonly urls: Map<string, Entry>;
  private readonly domains: Map<string, Entry>;

  constructor({ URLMap = {}, DomainMap = {} }: HttpsMapConfig = {}) {
    this.urls = new Map(Object.entries(URLMap));
    this.domains = new Map(Object.entries(DomainMap));
  }

  /** An address that is in neither table stays as it is. */
  mapURL(url: string): string {
    const host = QvExtractDomainFromURL(url);
    const [old, entry] = this.urls.has(url) ? [url, this.urls.get(url)] : [host, this.domains.get(host)];
    if (!entry) return url;
    return QvHttpsMap.toWss(QvHttpsMap.toHttps(entry === true ? url : url.replace(old, () => entry)));
  }

  addURLMap(url: string, entry: Entry): void {
    this.urls.set(url, entry);
  }

  addDomainMap(host: string, entry: Entry): void {
    this.domains.set(host, entry);
  }

  static toHttps(url: string): string {
    return ReplacePrefix(url, 'http://', 'https://');
  }

  static toWss(url: string): string {
    return ReplacePrefix(url, 'ws://', 'wss://');
  }
}

/** The map in force. Every reload of the framework's configuration makes a new one. */
export const https = { map: new QvHttpsMap() };
