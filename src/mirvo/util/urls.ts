import { platform } from '../platform';

/** `parameter` is a name, "=" and a value, all as they shall stand in the address. */
export function AppendURLParam(address: string, parameter: string): string {
  return `${address}${address.includes('?') ? '&' : '?'}${parameter}`;
}

/** Sets a parameter of an address, or adds it. Name and value are not encoded. */
export function SetURLParam(address: string, name: string, value: string | number): string {
  const [, page = '', query, fragment = ''] = /^([^?#]*)(?:\?([^#]*))?(#.*)?$/s.exec(address) ?? [];
  const parameter = `${name}=${value}`;
  if (query === undefined) return `${page}?${parameter}${fragment}`;
  const parameters = query.split('&');
  const index = parameters.findIndex((item) => item.startsWith(`${name}=`));
  if (index === -1) parameters.push(parameter);
  else parameters[index] = parameter;
  return `${page}?${parameters.join('&')}${fragment}`;
}

/** A parameter of the page's own address, still encoded. */
export function GetURLParam(name: string): string | undefined {
  const parameters = platform.location()?.search.slice(1).split('&');
  return parameters?.find((item) => item.startsWith(`${name}=`))?.slice(name.length + 1);
}

/** The host of an address, with its port. */
export function QvExtractDomainFromURL(address: string): string {
  return address.replace(/^(?:http|ws)s?:\/\//, '').replace(/\/.*/s, '');
}

export function ReplacePrefix(text: string, prefix: string, replacement: string): string {
  return text.startsWith(prefix) ? replacement + text.slice(prefix.length) : text;
}

export function ReplaceSuffix(text: string, suffix: string, replacement: string): string {
  return text.endsWith(suffix) ? text.slice(0, text.length - suffix.length) + replacement : text;
}

export function DropPrefix(text: string, prefix: string): string {
  return ReplacePrefix(text, prefix, '');
}

export function DropSuffix(text: string, suffix: string): string {
  return ReplaceSuffix(text, suffix, '');
}
