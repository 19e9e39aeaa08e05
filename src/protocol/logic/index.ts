export * from './enums';
export * from './events';
export * from './items';
export * from './notices';
export * from './requests';
export * from './shownPrice';
export * from './snapshots';
