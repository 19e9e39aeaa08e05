import { Feeling } from '@/chat/Feeling';

export default <Feeling picture="Emoji/ArabWoman/jingya" motion="jump" />;
