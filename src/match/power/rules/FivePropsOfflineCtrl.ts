import { PropsOfflineCtrl } from './PropsOfflineCtrl';

/** A power game on the five-seat board; only the board is different. */
export class FivePropsOfflineCtrl extends PropsOfflineCtrl {}
