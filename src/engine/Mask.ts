import { Look } from './Look';

/** Hides, and keeps from touches, what of the node's children lies outside its box. */
export class Mask extends Look {}
