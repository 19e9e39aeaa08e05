import { Background } from '@/ui';

export default (
  <node>
    <node name="Canvas">
      <Background picture="background/match" />
    </node>
    <node name="TopUI" />
  </node>
);
