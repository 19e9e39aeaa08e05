import { StateBase } from './StateBase';

/** Not its turn, or nothing left to do in it. */
export class StateWait extends StateBase {}
