import { MessageCenter } from '@/core/event/MessageCenter';
import { tell } from '@/core/ui/tell';
import { FormatCoins2 } from '@/core/util/amounts';
import { textOf } from '@/text';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The servers have refused a price that the game has shown: its tables are not theirs any more. */
    PriceRefused: undefined;
  }
}

export const newPriceText = (price: number) =>
  textOf('AlertText.Price_Changed', { num: FormatCoins2(price) });

/** Nothing was paid: the player hears what it costs now, and sees it as soon as the tables have come. */
export function tellNewPrice(price: number, then?: () => void): void {
  MessageCenter.sendMessage('PriceRefused', undefined, false);
  tell(newPriceText(price), then);
}
