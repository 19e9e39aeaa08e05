import type { Settings } from '../settings';
import { addItem, Goods, type Item } from './items';

/** Everything that belongs to a player and changes with him, as it is kept. Times are seconds since 1970. */
export interface Account {
  /** Names the player everywhere. */
  uin: number;
  /** The account of the host that he logs in with, and its kind (`ACCOUNT_TYPE`). */
  openId: string;
  accountType: number;
  clientType: number;
  created: number;

  /** From the host; the player's own win when he has set them. */
  hostName: string;
  hostPortrait: string;
  name: string;
  portrait: string;

  coins: number;
  /** Coins staked in a running match. A server that starts again gives them back. */
  held: number;
  items: Item[];
  /** The last number that an item got. */
  itemSeq: number;

  experience: number;
  /** Matches won in a row. */
  streak: number;

  /** Of the last login: the ticket that his frames show, and the key of their bodies, in hex. */
  ticket: string;
  bodyKey: string;
}

export function newAccount(settings: Settings): Account {
  const account: Account = {
    uin: 0,
    openId: '',
    accountType: 0,
    clientType: 0,
    created: 0,
    hostName: '',
    hostPortrait: '',
    name: '',
    portrait: '',
    coins: settings.newPlayer.coins,
    held: 0,
    items: [],
    itemSeq: 0,
    experience: 0,
    streak: 0,
    ticket: '',
    bodyKey: '',
  };
  addItem(account, Goods.gems, settings.newPlayer.gems);
  addItem(account, Goods.itemCards, settings.newPlayer.itemCards);
  return account;
}

export const nameOf = (account: Account): string => account.name || account.hostName;
export const portraitOf = (account: Account): string => account.portrait || account.hostPortrait;
