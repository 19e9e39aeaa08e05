import { application, Component, environment, registerComponent, world } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { MessageCenter } from '../event/MessageCenter';
import { MessageIDS } from '../event/MessageIDS';
import { DataModelManager } from '../model/DataModelManager';
import { moderator } from '../ui/moderator';
import { UIManager } from '../ui/UIManager';
import { host } from '../util/host';
import { TimerManager } from '../util/TimerManager';
import { textOf } from '../util/textOf';
import { SceneManager } from './SceneManager';

/** What the back key of an Android device tells as its name. */
const BACK_KEY = 'GoBack';

/** What may take the place of the question whether to quit; tells whether it has done so. */
let offerToStay = (): boolean => false;

/** Some players get an offer before they leave the lobby. */
export function beforeQuitting(offer: () => boolean): void {
  offerToStay = offer;
}

/** Lives from the first scene to the end of the run: ticks the timers, lets speak whose turn it is, and hears the back key. */
export class GameManager extends Component {
  override onLoad(): void {
    if (hasBackKey()) application.on('keydown', this.onKeyDown, this);
    world.addPersistent(this.node);
  }

  override update(): void {
    TimerManager.update();
    moderator.update();
  }

  /** Leaves the window in front; without one it leads out of the match, and from the lobby out of the game. */
  onKeyDown(key: string): void {
    // A scene that is being left answers no more.
    if (key !== BACK_KEY || SceneManager.isChanging()) return;
    MirvoFacade.getLogger().info('Press a back');
    if (UIManager.getInstance().goBack()) return;
    if (world.sceneName === SceneManager.Game_Scene_Name) {
      // Held back by an animation, it would come when the player no longer means it.
      MessageCenter.sendMessage(MessageIDS.MsgID_ExitGame, undefined, false);
    } else if (!isInLobby() || !offerToStay()) askToQuit();
  }
}

const hasBackKey = () => !host.isInstantGame() && environment.system === 'android';

const isOnline = () => DataModelManager.getModel('SessionModel').isOnline;
const isInLobby = () => world.sceneName === SceneManager.Select_Scene_Name && isOnline();

function askToQuit(): void {
  const windows = UIManager.getInstance();
  windows.alertTips({
    text: textOf('AlertText.Quit_Game'),
    is_double: true,
    confirom_cb: quit,
  });
}

/** The servers are told first, where they can be reached. */
export function quit(): void {
  if (world.sceneName === SceneManager.LoginApp_Scene_Name || !isOnline()) {
    host.quit();
    return;
  }
  MirvoFacade.getCore().logoutGame(host.quit);
  MirvoFacade.getHallManager().reqMissionLogout();
}

registerComponent('GameManager', GameManager);
