/** Clients look for the word. */
export const DONE = { code: 0, msg: '成功' } as const;
export const FAILED = { code: 1, msg: 'failed' } as const;
