import { type ActivityRecord, CommonCfgModel } from '@/core/config/CommonCfgModel';
import { LocalConfigLoader } from '@/core/config/LocalConfigLoader';
import { deployment } from '@/core/const/deployment';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

type Banner = Omit<ActivityRecord, 'isOpen'> & { id: number };

let isShown = false;

/**
 * A web page that a banner leads to on some days.
 * Nothing uses it: the lobby shows the pages of the common table (`ActivityBar`).
 */
export const ActivityConfigModel = {
  /** Finds out whether it is one of those days. */
  async loadActivityConfig(): Promise<void> {
    try {
      const banners = await LocalConfigLoader.loadConfig<Banner[]>('config/ActivityConfig');
      isShown = banners.some((banner) => CommonCfgModel.isShowActivity({ ...banner, isOpen: true }));
    } catch (error) {
      MirvoFacade.getLogger().error(`no shipped banners: ${error}`);
    }
  },

  isShowActivity: (): boolean => isShown,
  getActivityData: () => ({ ...deployment.activityBanner, toolBarOffset: 0 }),
};
