import type { Prefab } from '@/engine';
import { Background } from '@/ui';
import { SelectGameScene } from './SelectGameScene';

/** The lobby of every build: its windows come over the background. */
export function LobbyScene(): Prefab {
  return (
    <node>
      <node name="Canvas">
        <SelectGameScene />
        <Background picture="lobby" />
      </node>
    </node>
  );
}
