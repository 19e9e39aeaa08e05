import { Sprite } from '@/engine';

const TOKENS = [0, 1, 2, 3];

/** The shields of one seat on their way to its tokens. */
export default (
  <node name="ProtectiveInfo" zIndex={20}>
    {TOKENS.map((token) => (
      <node name={`ProtectiveAni${token}`} width={64} height={64} active={false}>
        <Sprite frame="power/item_shield" />
      </node>
    ))}
  </node>
);
