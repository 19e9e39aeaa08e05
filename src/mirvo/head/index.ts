export { type Flag, flags } from '@/base/flags';
export { type BootArgs, bootArgs, developmentArg, isEnableDebugAuth, setBootArgs } from './bootArgs';
export { assert, endProfile, startProfile, tss } from './debug';
export {
  QvCurrentContextIsEngineNative,
  QvCurrentContextIsEngineRuntime,
  QvCurrentContextIsScriptServer,
  QvCurrentContextIsWeb,
  startEnvironment,
} from './environment';
export { getNextUniqID, resetUniqIDs, uniqIDGenerator } from './ids';
export { type Logger, type Mirvo, mirvo } from './mirvo';
export {
  argumentToArray,
  arrayify,
  callOnNextUpdate,
  clearKeysForObject,
  createInheritObject,
  getObjectKeys,
  inherits,
  iterateObject,
  objectWalk,
} from './objects';
export { urlConfig } from './urlConfig';
export {
  isEnableProfile,
  QvConverUrlParamToObject,
  QvGetURLParams,
  readStartUpParams,
  type UrlParams,
  urlParamObject,
} from './urlParams';
