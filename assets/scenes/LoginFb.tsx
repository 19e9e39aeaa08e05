import { LobbyScene } from '@/lobby/scene/LobbyScene';

export default <LobbyScene />;
