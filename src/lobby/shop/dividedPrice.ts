/** A number with its separators, and what follows the last one. */
const AMOUNT = /\d(?:[\d.,\s'’]*\d)?/;
const DECIMALS = /[.,](\d{1,2})$/;
const SEPARATOR = /[^\d](?=\d{3})/;

/**
 * A price as the payment service writes it, such as "3,99 €" or "Rp 65.000", divided and written in the same way. Empty when
 * there is no amount in it.
 */
export function dividedPrice(price: string, by: number): string {
  const amount = AMOUNT.exec(price)?.[0] ?? '';
  const decimals = DECIMALS.exec(amount);
  const whole = decimals ? amount.slice(0, decimals.index) : amount;
  const value = Number(`${whole.replace(/\D/g, '')}.${decimals?.[1] ?? 0}`);
  if (!value) return '';
  const [units = '', part] = (value / by).toFixed(decimals?.[1]?.length ?? 0).split('.');
  // One that has no thousands yet doesn't tell how they are parted.
  const separator = SEPARATOR.exec(whole)?.[0] ?? (decimals?.[0].startsWith(',') ? '.' : ',');
  const grouped = units.replace(/\B(?=(\d{3})+$)/g, separator);
  return price.replace(amount, part ? grouped + (decimals?.[0][0] ?? '') + part : grouped);
}
