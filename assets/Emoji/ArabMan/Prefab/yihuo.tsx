import { Feeling } from '@/chat/Feeling';

export default <Feeling picture="Emoji/ArabMan/yihuo" motion="sway" />;
