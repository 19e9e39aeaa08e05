/** Takes a line for the operator. An error is something that never happens while all is well. */
export type Log = (level: 'info' | 'warn' | 'error', line: string) => void;

/** Has the texts that players have sent to the operator. */
export interface Archive {
  /** `label` tells what it is, and of whom: "log-of-10023", "complaint-of-10023-about-10031". */
  keep(label: string, text: string, address: string): void;
  /** Deletes what there is of a player. */
  forget(uin: number): void;
}
