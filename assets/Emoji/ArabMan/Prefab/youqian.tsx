import { Feeling } from '@/chat/Feeling';

export default <Feeling picture="Emoji/ArabMan/youqian" motion="jump" clip="animation2" />;
