import { ItemPicture } from '@/match/power/view/ItemPicture';

/** Over the board: the item that is on its way to a player. */
export default (
  <node name="MoveToAniPoint" zIndex={20} active={false}>
    <ItemPicture name="PropsItem" />
  </node>
);
