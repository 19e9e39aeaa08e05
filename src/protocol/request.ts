import type { QvProtocol, QvStruct, StructClass } from '@/mirvo/xerl';

/** What belongs to a request: the kind of server that it is for, and the record that answers it. */
export interface Addressed<Answer extends QvStruct> {
  readonly server: number;
  readonly answer: StructClass<Answer>;
}

/** The class of a request. Who sends it and who serves it both read here what answers it. */
export type Request<Ask extends QvProtocol, Answer extends QvStruct> = StructClass<Ask> & {
  readonly MsgID: number;
} & Addressed<Answer>;

/** Makes a request of a message class. */
export function request<Ask extends QvProtocol, Answer extends QvStruct>(
  ask: StructClass<Ask> & { readonly MsgID: number },
  addressed: Addressed<Answer>,
): Request<Ask, Answer> {
  return Object.assign(ask, addressed);
}
