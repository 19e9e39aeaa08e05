import { Feeling } from '@/chat/Feeling';

export default <Feeling picture="Emoji/SpecialLimit/dazhaohu" motion="sway" />;
