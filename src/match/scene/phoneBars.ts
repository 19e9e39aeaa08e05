import { ScreenAdapter } from '@/core/scene/ScreenAdapter';

/** Room that a phone's own bars need above and below a match, in units. */
const margins = { top: 100, bottom: 90, oneUI: 170 };

export const phoneBars = {
  top: (): number => (ScreenAdapter.isIphoneX() ? margins.top : 0),
  bottom(): number {
    if (ScreenAdapter.isOneUI7()) return margins.oneUI;
    return ScreenAdapter.isIphoneX(false) ? margins.bottom : 0;
  },
};
