import { Feeling } from '@/chat/Feeling';

export default <Feeling picture="Emoji/Bovo/shibai" motion="sob" />;
