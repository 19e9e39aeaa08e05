import { Feeling } from '@/chat/Feeling';

export default <Feeling picture="Emoji/ArabMan/zhaoshou" motion="sway" />;
