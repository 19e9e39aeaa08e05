import { flags } from '@/base/flags';
import { platform } from '../platform';

/** A parameter without a value counts as the number 1. */
export type UrlParams = Record<string, string | 1>;

/** Reads a query text. Names and values stay encoded. */
export function QvConverUrlParamToObject(query: string): UrlParams {
  const params: UrlParams = Object.create(null);
  for (const item of query.replace('?', '&').split('&')) {
    const [key, value] = item.split('=');
    if (key) params[key] = value || 1;
  }
  return params;
}

/** The parameters of the page's own address. */
export function QvGetURLParams(): UrlParams {
  return QvConverUrlParamToObject((platform.location()?.search ?? '').replace(/^\?/, ''));
}

const givenParams = 'mirvo-boot-urlParamObject';

/** The start-up parameters, fixed when the framework boots. */
export let urlParamObject: UrlParams = Object.create(null);

/** Takes the parameters that the host page has set, else those of its address. */
export function readStartUpParams(): void {
  const given = (globalThis as Record<string, unknown>)[givenParams] as UrlParams | undefined;
  urlParamObject = given ?? QvGetURLParams();
}

/** Any value of the parameter counts, also "0". */
export function isEnableProfile(): boolean {
  return flags._QV_ENABLE_PROFILE_ && 'enableProfile' in urlParamObject;
}
