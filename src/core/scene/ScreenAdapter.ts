import { DESIGN_WIDTH, environment, screen } from '@/engine';
import { host } from '../util/host';

/** What views ask before they move their bars clear of a phone's own. */
export const ScreenAdapter = {
  /** Whether the window is very tall. In the Instant Games host only views that say so (`false`) are told. */
  isIphoneX(webGuard = true): boolean {
    const isWeb = host.isInstantGame();
    if (isWeb && webGuard) return false;
    return environment.windowHeight / environment.windowWidth > (isWeb ? 1.9 : 2);
  },

  /** The path of a background in the form that fills this window; each has one for phones and one, "…_wide". */
  backgroundPath: (phone: string): string => (screen.width > DESIGN_WIDTH ? `${phone}_wide` : phone),

  /** Whether it is a Samsung phone with Android 15, whose navigation bar lies over the game. */
  isOneUI7(): boolean {
    return /SM-\w+/.test(environment.userAgent) && /Android\s+15/.test(environment.userAgent);
  },
};
