import { UIManager } from './UIManager';

/** Shows a text for a moment. */
export const toast = (hintText: string): void => UIManager.getInstance().showTips({ hintText });
