import { GameManager } from '@/core/scene/GameManager';
import { type Prefab, Sprite } from '@/engine';
import { Background } from '@/ui';

/**
 * A scene that the game can start with: it looks like the page's own loading screen, and holds the node that lives for
 * the whole run. Children belong to its canvas.
 */
export function LaunchScene({ children }: { children: unknown }): Prefab {
  return (
    <node>
      <node name="Canvas">
        <Background picture="login" />
        <node name="Logo" y={410} anchorY={1} width={560} height={336}>
          <Sprite frame="image/logo" />
        </node>
        {children as Prefab}
      </node>
      <node name="GameManager">
        <GameManager />
      </node>
    </node>
  );
}
