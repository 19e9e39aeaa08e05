export * from './alert';
export * from './Background';
export * from './buttons';
export * from './Caption';
export * from './FitHeight';
export * from './fields';
export * from './lists';
export * from './windows';
