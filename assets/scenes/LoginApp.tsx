import { GameManager } from '@/core/scene/GameManager';
import { Sprite } from '@/engine';
import { Background } from '@/ui';

export default (
  <node>
    <node name="Canvas">
      <Background picture="login" />
      <node name="Logo" y={410} anchorY={1} width={560} height={336}>
        <Sprite frame="image/logo" />
      </node>
    </node>
    <node name="GameManager">
      <GameManager />
    </node>
  </node>
);
