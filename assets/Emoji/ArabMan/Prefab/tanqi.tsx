import { Feeling } from '@/chat/Feeling';

export default <Feeling picture="Emoji/ArabMan/tanqi" motion="nod" clip="animation2" />;
