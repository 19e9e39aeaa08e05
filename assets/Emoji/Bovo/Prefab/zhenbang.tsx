import { Feeling } from '@/chat/Feeling';

export default <Feeling picture="Emoji/Bovo/zhenbang" motion="jump" />;
