/** A line of the benchmark; the name tells the unit. */
export interface Figure {
  name: string;
  value: number;
}

/** The middle one of several runs, which a single slow run does not move. */
export async function medianOf(runs: number, measure: () => number | Promise<number>): Promise<number> {
  const values: number[] = [];
  for (let run = 0; run < runs; run++) values.push(await measure());
  return median(values);
}

export function median(values: number[]): number {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;
}
