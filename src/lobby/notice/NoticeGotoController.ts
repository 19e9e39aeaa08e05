import { tellComingSoon } from '../comingSoon';

/** Leads to the places that links name. */
export const NoticeGotoController = {
  /** Opens the place of a link such as "scenetype=1&detailtype=175". */
  goto(link: string): void {
    if (link) tellComingSoon();
  },
};
