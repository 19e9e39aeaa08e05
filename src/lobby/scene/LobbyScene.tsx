import type { Prefab } from '@/engine';
import { Background } from '@/ui';

/** The lobby of every build: its windows come over the background. The child is the scene's component. */
export function LobbyScene({ children }: { children: unknown }): Prefab {
  return (
    <node>
      <node name="Canvas">
        {children as Prefab}
        <Background picture="lobby" />
      </node>
    </node>
  );
}
