import { LobbyScene } from '@/lobby/scene/LobbyScene';
import { SelectGameScene } from '@/lobby/scene/SelectGameScene';

export default (
  <LobbyScene>
    <SelectGameScene />
  </LobbyScene>
);
