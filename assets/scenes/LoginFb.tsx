import { Background } from '@/ui';

export default (
  <node>
    <node name="Canvas">
      <Background picture="background/lobby" />
    </node>
  </node>
);
