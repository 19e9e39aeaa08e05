const grouped = (digits: string) => digits.replace(/\B(?=(\d{3})+$)/g, ',');

/** Groups the digits before the point in threes. */
export function FormatNum(value: number): string {
  const [whole = '', ...decimals] = String(value).split('.');
  return [grouped(whole), ...decimals].join('.');
}

/** An amount of coins as every display shows it: cut, never rounded, with "K" and "M" from 100,000 on. */
export function FormatCoins2(amount: number): string {
  if (amount < 0) return '-';
  if (amount < 100_000) return FormatNum(amount);
  if (amount < 1_000_000) return shortened(amount, 3, 1, 'K');
  if (amount < 100_000_000) return shortened(amount, 6, 2, 'M');
  return shortened(amount, 6, amount < 1_000_000_000 ? 1 : 0, 'M');
}

/** Leaves out the last `dropped` digits but for some decimals. */
function shortened(amount: number, dropped: number, decimals: number, unit: string): string {
  const digits = String(Math.floor(amount));
  const rest = digits.slice(-dropped).slice(0, decimals).replace(/0+$/, '');
  return `${digits.slice(0, -dropped)}${rest && `.${rest}`}${unit}`;
}

/** The count of a reward, which an "x" precedes. */
export function FormatCoins1(amount: number): string {
  if (amount < 1000) return String(amount);
  return amount < 1_000_000 ? `${amount / 1000}K` : FormatCoins2(amount);
}

/** A count of goods; empty for none. */
export function FormatGoods3(count: number): string {
  if (count > 1_000_000) return FormatCoins2(count);
  return count === 0 ? '' : FormatNum(count);
}

/** A part as a percentage with up to two decimals. */
export function calInteger2Percent(part: number | string, whole: number | string): string {
  const [some, all] = [Number.parseFloat(String(part)), Number.parseFloat(String(whole))];
  if (Number.isNaN(some) || Number.isNaN(all)) return '-';
  return all <= 0 ? '0%' : `${Number(((some / all) * 100).toFixed(2))}%`;
}
