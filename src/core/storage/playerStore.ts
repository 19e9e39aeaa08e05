import { storage } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

export type Storable = string | number | boolean;

/** The player's user id; 0 before a login. */
export function getUin(): number {
  return MirvoFacade.getCore().playerInfo.uin;
}

/** A key of this player's own; before a login it is the device's. */
function keyOf(key: string, perUser: boolean): string {
  const uin = perUser ? getUin() : 0;
  return uin ? key + uin : key;
}

export function getString(key: string, perUser = false): string | null {
  return storage.getItem(keyOf(key, perUser));
}

/** Stores the value as text. False when the store took it no more: what must not be lost has to be told then. */
export function setString(key: string, value: Storable, perUser = false): boolean {
  try {
    storage.setItem(keyOf(key, perUser), String(value));
    return true;
  } catch (error) {
    MirvoFacade.getLogger().error(`LocalManager setString key = ${key} error = ${error}`);
    return false;
  }
}

/** Stores what the player will be told to be kept: when it finds no room, everything stays as it was. */
export function keepString(key: string, value: string): boolean {
  const before = getString(key);
  if (setString(key, value)) return true;
  if (before === null) removeString(key);
  else setString(key, before);
  return false;
}

export function removeString(key: string, perUser = false): void {
  storage.removeItem(keyOf(key, perUser));
}

/** A stored number; null when there is none. */
export function getNumber(key: string, perUser = false): number | null {
  const number = Number.parseFloat(getString(key, perUser) ?? '');
  return Number.isNaN(number) ? null : number;
}

/** Adds one to a stored count. */
export function addOne(key: string): void {
  setString(key, (getNumber(key) ?? 0) + 1);
}

/** A stored structure; null when there is none or its text is damaged. */
export function getJson<Value>(key: string, perUser = false): Value | null {
  const text = getString(key, perUser);
  if (!text) return null;
  try {
    return JSON.parse(text);
  } catch {
    MirvoFacade.getLogger().error(`LocalManager getJson damaged key = ${key}`);
    return null;
  }
}

/** The entries of a text such as "12,7,". */
export function getList(key: string): string[] {
  return (getString(key) ?? '').split(',').filter((entry) => entry !== '');
}

export function addToList(key: string, entry: string | number): void {
  const list = getList(key);
  if (!list.includes(String(entry))) setList(key, [...list, String(entry)]);
}

export function removeFromList(key: string, entry: string | number): void {
  setList(
    key,
    getList(key).filter((known) => known !== String(entry)),
  );
}

function setList(key: string, entries: string[]): void {
  setString(key, entries.map((entry) => `${entry},`).join(''));
}
