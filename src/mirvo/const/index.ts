export { ACCOUNT_TYPE, msgtype } from '@/protocol/heads';
export { msgid } from '@/protocol/msgid';
export { svrtype } from '@/records/svrtype';
export * from './account';
export * from './clientType';
export * from './links';
export * from './misc';
export * from './payment';
