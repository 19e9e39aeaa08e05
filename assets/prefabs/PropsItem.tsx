import { ItemPicture } from '@/match/power/view/ItemPicture';

export default <ItemPicture name="PropsItem" />;
