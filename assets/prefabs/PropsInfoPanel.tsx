// What shows the items comes with them.
import '@/match/power/view/PropsComponent';

export default (
  <node name="PropsInfoPanel">
    <node name="ItemInfo" />
  </node>
);
