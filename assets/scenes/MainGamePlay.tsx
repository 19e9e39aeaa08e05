import { Background } from '@/ui';

export default (
  <node>
    <node name="Canvas">
      <Background picture="match" />
    </node>
    <node name="TopUI" />
  </node>
);
