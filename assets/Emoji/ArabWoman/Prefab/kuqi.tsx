import { Feeling } from '@/chat/Feeling';

export default <Feeling picture="Emoji/ArabWoman/kuqi" motion="sob" />;
