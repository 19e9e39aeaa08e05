import { application, environment } from '@/engine';
import { SceneManager } from '../scene/SceneManager';
import { host } from '../util/host';
import { textOf } from '../util/textOf';
import { toast } from './toast';
import { UIManager } from './UIManager';

/** Tells the player why something does not open: his line is bad, or the code is gone with an earlier release. */
export function tellLost(): void {
  if (environment.isOutdated && !isPlaying()) offerRestart();
  else toast(textOf('AlertText.Common_Netword_Fail'));
}

const isPlaying = () => SceneManager.getDestination() === SceneManager.Game_Scene_Name;

function offerRestart(): void {
  UIManager.getInstance().ask({
    mainText: textOf('Lobby.New_Release'),
    confirmText: textOf('AlertText.Button_Common_Upgrade'),
    cancelText: textOf('AlertText.Button_Common_NoUpgrade'),
    confirmCallback: () => host.restart(),
  });
}

// Once by itself, though never in a match; who wants to stay is asked again when he needs what is gone.
application.on('outdated', () => {
  if (isPlaying()) SceneManager.whenInLobby(offerRestart);
  else offerRestart();
});
