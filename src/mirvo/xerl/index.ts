export * from './fieldKinds';
export type { Value } from './fields/Field';
export { QvBuffer } from './QvBuffer';
export { QvProtocol } from './QvProtocol';
export { QvStruct, type StructClass } from './QvStruct';
export { message, type RecordOf, record } from './record';
