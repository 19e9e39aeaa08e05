import { fromatLeftTime } from '@/core/util/durations';
import { ServerTime } from '@/core/util/ServerTime';
import type { BackpackItemInfo } from '@/shop/BackpackDataModel';

const msLeft = ({ validTime }: BackpackItemInfo) => validTime * 1000 - ServerTime.now();

export const isOver = (item: BackpackItemInfo): boolean => msLeft(item) <= 0;

/** How long something in the backpack can still be used, such as "2d 3h". */
export const timeLeft = (item: BackpackItemInfo): string => fromatLeftTime(Math.max(0, msLeft(item)));
