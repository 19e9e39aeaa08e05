/** The kinds of gateway link. */
export const FERRIN_TYPE = { hall: 0, gamesvr: 1, varnoksvr: 2 } as const;
export type FerrinType = (typeof FERRIN_TYPE)[keyof typeof FERRIN_TYPE];

/** What a message is, in its head. A request is answered under its own message id. */
export const msgtype = { Request: 0, Response: 1, Notify: 2, Ack: 3, Internal: 4 } as const;
