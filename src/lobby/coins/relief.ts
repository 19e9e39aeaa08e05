import { TriggerSceneType } from '@/core/const/PublicEnum';
import { moderator } from '@/core/ui/moderator';
import { reportError } from '@/engine';
import type { NewDiBaoModel } from './NewDiBaoModel';

/** What gives relief is loaded when the lobby stands. */
function withRelief(work: (relief: typeof NewDiBaoModel) => void): void {
  import('./NewDiBaoModel').then((loaded) => work(loaded.NewDiBaoModel), reportError);
}

/** Asks what is given today to players who have run out of coins. */
export const fetchRelief = () => withRelief((relief) => relief.updateNewDiBaoDate());

/** Offers relief once after each login. */
export const offerRelief = () =>
  withRelief((relief) => {
    if (!relief.isOpenLogin()) return;
    // His coins are asked for when its turn has come: what he is given before may be enough for him.
    moderator.ask('offer', () => relief.openPanel(TriggerSceneType.TRIGGER_SCENE_LOGIN_TYPE));
    relief.setOpenLogin();
  });

/** Another login follows, and with it another offer. */
export const renewRelief = () =>
  withRelief((relief) => {
    if (!relief.isOpenLogin()) relief.setOpenLogin();
  });
