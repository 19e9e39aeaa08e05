/** Takes a line for the operator. An error is something that never happens while all is well. */
export type Log = (level: 'info' | 'warn' | 'error', line: string) => void;
