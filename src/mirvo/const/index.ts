export * from './account';
export * from './clientType';
export * from './links';
export * from './misc';
export { msgid } from './msgid';
export * from './payment';
export { svrtype } from './svrtype';
