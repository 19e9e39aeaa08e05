import { ConstDefine } from '@/core/const/ConstDefine';

const { Coins, AD, Gem } = ConstDefine.ShopBuyType;
const icons: { readonly [way: number]: string } = {
  [Coins]: 'lobby/coin',
  [AD]: 'common/sign_video',
  [Gem]: 'lobby/gem',
};

/** What stands before a price, by the way to pay (`ShopBuyType`); money has its own sign. */
export const payIcon = (way: number): string => icons[way] ?? '';
