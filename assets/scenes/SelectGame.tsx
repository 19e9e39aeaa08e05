import { Background } from '@/ui';

export default (
  <node>
    <node name="Canvas">
      <Background picture="lobby" />
    </node>
  </node>
);
