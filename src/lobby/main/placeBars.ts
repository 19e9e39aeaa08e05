import { assign } from '@/base/assign';
import { ScreenAdapter } from '@/core/scene/ScreenAdapter';
import { EdgeAlign, type GameNode } from '@/engine';

/** What a very tall phone draws over the game, in units: at its top, and at its bottom. */
const PHONE = { top: 100, bottom: 30, oneUI: 65 };

/** Heights of the lobby's own bars. */
export const BAR = { top: 128, bottom: 158 };

/** Keeps the bars clear of the phone's own, and what lies between them between them. */
export function placeBars(window: GameNode): void {
  const top = ScreenAdapter.isIphoneX() ? PHONE.top : 0;
  const bottom = ScreenAdapter.isOneUI7() ? PHONE.oneUI : ScreenAdapter.isIphoneX(false) ? PHONE.bottom : 0;
  const align = (name: string) => window.findDeep(name)?.getComponent(EdgeAlign);
  assign(align('Top') ?? {}, { top });
  assign(align('_Bottom') ?? {}, { bottom });
  assign(align('Middle') ?? {}, { top: top + BAR.top, bottom: bottom + BAR.bottom });
}
