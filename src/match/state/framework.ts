import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** What a match asks of the connection framework. */
interface Framework {
  /** The application goes to the background, and comes back. */
  enterInterrupt(): void;
  leaveInterrupt(): void;
  /** Connects to the game server anew; it then sends the match as it stands. */
  closeAndReConnectToGameSvr(): void;
}

/** The framework; absent before there is a connection. */
export const framework = () => (MirvoFacade as { getCore?(): Framework }).getCore?.();
