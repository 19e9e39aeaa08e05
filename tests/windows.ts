import type { WindowId } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';

/** Whether a window is on screen. */
export const isShown = (id: WindowId): boolean => UIManager.getInstance().GetWindow(id) !== null;
