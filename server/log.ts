/** Takes a line for the operator. An error is something that never happens while all is well. */
export type Log = (level: 'info' | 'warn' | 'error', line: string) => void;

/** Keeps a text that a player has sent to the operator: what it is, and from which address. */
export type Archive = (label: string, text: string, address: string) => void;
