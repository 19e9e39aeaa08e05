import type { QvProtocol, QvStruct, StructClass } from '@/records';

declare const answered: unique symbol;

/** A request that an `Answer` comes back to. */
export interface Answered<Answer extends QvStruct> {
  readonly [answered]?: Answer;
}

/** What belongs to a request: the kind of server that it is for, and the record that answers it. */
export interface Addressed<Answer extends QvStruct = QvStruct> {
  readonly server: number;
  readonly answer: StructClass<Answer>;
}

/** The class of a request. Who sends it and who serves it both read here what answers it. */
export type Request<Ask extends QvProtocol, Answer extends QvStruct> = StructClass<Ask & Answered<Answer>> & {
  readonly MsgID: number;
} & Addressed<Answer>;

/** Makes a request of a message class. */
export function request<Ask extends QvProtocol, Answer extends QvStruct>(
  ask: StructClass<Ask> & { readonly MsgID: number },
  addressed: Addressed<Answer>,
): Request<Ask, Answer> {
  return Object.assign(ask, addressed) as Request<Ask, Answer>;
}

/** Where a request goes, and what answers it. */
export function addressOf<Answer extends QvStruct>(ask: QvProtocol & Answered<Answer>): Addressed<Answer> {
  const { server, answer } = ask.constructor as unknown as Addressed<Answer>;
  return { server, answer };
}
