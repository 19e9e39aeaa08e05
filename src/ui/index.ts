export * from './buttons';
export * from './Caption';
export * from './fields';
export * from './windows';
