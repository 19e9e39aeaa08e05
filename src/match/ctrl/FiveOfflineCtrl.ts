import { OfflineCtrl } from './OfflineCtrl';

/** Pass and play on the five-seat board; only the board is different. */
export class FiveOfflineCtrl extends OfflineCtrl {}
