// The session with a game server. What the game itself says travels in it as bytes.
export * from './cards';
export * from './connection';
export * from './enums';
export * from './ids';
export * from './limits';
export * from './matches';
export * from './privateRooms';
export * from './seats';
export * from './table';
export * from './teams';
export * from './units';
