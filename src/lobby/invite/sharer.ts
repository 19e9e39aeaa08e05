import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import type { Sharer } from '@/hall/gifts';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** Whose link has brought a guest. It is the device's: who connects his account may come back as another player. */
const KEY = 'BroughtBy';

const session = () => DataModelManager.getModel('SessionModel');
const isGuest = () => session().userLoginType === LoginType.GuestLogin;

/** Whose link it was gets a reward, unless the player has sent it himself. A new guest brings it when he has connected. */
export function helpSharer(params: ReadonlyMap<string, string>): void {
  const number = (key: string) => Number(params.get(key)) || 0;
  const sharer: Sharer = {
    SharerUin: number('shareUin'),
    SharerClientType: number('clienttype'),
    SharerAccountType: number('accounttype'),
    SharerCountryID: number('CountryID'),
    SharerVersion: number('SharerVersion'),
  };
  if (sharer.SharerUin === Number(session().userUin)) return;
  if (!isGuest()) MirvoFacade.getHallManager().reqBeInvitePlayer(sharer);
  else if (session().isNewUser) LocalManager.setString(KEY, JSON.stringify(sharer));
}

/** After a login: who was brought as a guest may have connected his account. */
export function helpEarlierSharer(): void {
  const sharer = LocalManager.getJson<Sharer>(KEY);
  if (!sharer || isGuest()) return;
  LocalManager.removeString(KEY);
  if (sharer.SharerUin !== Number(session().userUin)) MirvoFacade.getHallManager().reqBeInvitePlayer(sharer);
}
