import { LoginType } from '@/core/const/PublicEnum';
import { instantPlayer } from '@/hosts/instant/player';
import { LoginType as FrameworkLogin } from '@/mirvo/const/account';
import { IReconnect, login, session } from './IReconnect';
import { optionsOfInstantGame } from './scene/loginOptions';

/** Inside the Instant Games host the player is always known: he notices nothing. */
export class FbReconnect extends IReconnect {
  override start(): void {
    super.start();
    login().login(FrameworkLogin.facebook, optionsOfInstantGame());
    session().userLoginType = LoginType.FBLogin;
    session().lastOnlineLoginType = LoginType.FBLogin;
  }

  protected override takePlayer(): void {
    session().userPotraitUrl = instantPlayer.getPhoto();
    super.takePlayer();
  }
}
