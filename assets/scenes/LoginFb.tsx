import { LobbyScene } from '@/lobby/scene/LobbyScene';
import { LoginFB } from '@/lobby/scene/LoginFB';

export default (
  <LobbyScene>
    <LoginFB />
  </LobbyScene>
);
