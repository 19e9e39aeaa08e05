/** An amount between two, or the one that there is. */
export function draw(random: () => number, [least = 0, most = least]: readonly number[]): number {
  return least + Math.floor(random() * (most - least + 1));
}
