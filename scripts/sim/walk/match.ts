import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { game } from '../../../tests/match/play';

/** The player sees a running match. */
export const isPlaying = () => SceneManager.isInMatch() && game.gameStartTime > 0 && !game.isFinishGame;

/** He waits for strangers; his team has gathered. */
export const isSearching = () =>
  SceneManager.isInMatch() &&
  game.isOnlineGame() &&
  !game.isPrivateRoom() &&
  game.gameStartTime === 0 &&
  DataModelManager.getModel('PartyModel').party.phase !== 'gathers';
