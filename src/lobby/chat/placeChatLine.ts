import { DataModelManager } from '@/core/model/DataModelManager';
import { safeLoadRes } from '@/core/res/SafeLoader';
import { type GameNode, instantiate, type Prefab } from '@/engine';

const LINE = 'MainChatEntry';

/** Puts the last line of the chat into the lobby, once, for a player who is logged in. */
export function placeChatLine(place: GameNode): void {
  const isWanted = () =>
    place.isValid && !place.getChildByName(LINE) && DataModelManager.getModel('SessionModel').isLoggedIn;
  if (!isWanted() || !DataModelManager.getModel('MainChatModel').isShowMainChat('chat')) return;
  safeLoadRes<Prefab>(`prefabs/MainChatPrefabs/${LINE}`, (_error, prefab) => {
    if (prefab && isWanted()) place.addChild(instantiate(prefab));
  });
}

/** The line makes way for the note that the player is offline. */
export function showChatLine(place: GameNode, isShown: boolean): void {
  const line = place.getChildByName(LINE);
  if (line) line.active = isShown;
}
