import { Sprite } from '@/engine';
import { GameHint } from '@/match/scene/GameHint';
import { Caption } from '@/ui';

export default (
  <node name="GameHint" width={320} height={64}>
    <GameHint />
    <Sprite frame="common/toast" />
    <Caption name="_PromptLab" width={272} height={44} look="number" size={25} />
  </node>
);
