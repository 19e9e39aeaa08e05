import { Feeling } from '@/chat/Feeling';

export default <Feeling picture="Emoji/ArabWoman/feiwen" motion="swell" />;
