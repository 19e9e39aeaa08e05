import { i32 } from '@/records';

/** Words that most records keep free for later; senders leave them at 0. */
export const reserves = { Reserve0: i32, Reserve1: i32, Reserve2: i32, Reserve3: i32 };
