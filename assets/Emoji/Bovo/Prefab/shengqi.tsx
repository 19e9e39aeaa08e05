import { Feeling } from '@/chat/Feeling';

export default <Feeling picture="Emoji/Bovo/shengqi" motion="tremble" />;
