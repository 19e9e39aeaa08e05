import { UIManager } from './UIManager';

/** Shows a text for a moment, with a sad face above it if wanted. */
export const toast = (hintText: string, isExpression = false): void =>
  UIManager.getInstance().showTips({ hintText, isExpression });
