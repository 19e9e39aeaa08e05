/** Sound file of the lobby's music, under "sound/". */
export const LOBBY_MUSIC = 'MainDuzAdadi';

/** Sound file of every effect, under "sound/effect/". */
export const AudioEffectName = {
  Effect_game_start: 'tarvo_start',
  Effect_player_turn: 'tarvo_turn',
  Effect_chess_fly: 'tarvo_moveout',
  Effect_dice_roll: 'tarvo_role',
  Effect_move_timeout: 'tarvo_timeout',
  Effect_move_safe: 'tarvo_safe',
  Effect_chess_jump: 'tarvo_jump',
  Effect_chess_hit: 'tarvo_hit',
  Effect_chess_return: 'tarvo_return_A',
  Effect_one_chess_reach: 'tarvo_reach',
  Effect_game_win: 'tarvo_win',
  Effect_game_lose: 'tarvo_lose',
  Effect_prop_born: 'tarvo_power_born',
  Effect_prop_get: 'tarvo_power_get',
  Effect_prop_use: 'tarvo_power_use',
  Effect_prop_lucky_number: 'tarvo_power_luckynumber',
  Effect_prop_dice: 'tarvo_power_dice',
  Effect_prop_defend: 'tarvo_power_Guard',
  Effect_prop_double: 'tarvo_power_doubledistance',
  Effect_prop_asigned: 'tarvo_power_asignednumber',
  Effect_comm_click: 'tarvo_click',
  Effect_comm_switch: 'tarvo_switch',
  Effect_comm_seaching: 'tarvo_seaching',
  Effect_emoj_chabei: 'emoji/tarvo_emoj_chabei',
  Effect_emoj_dianzan: 'emoji/tarvo_emoj_dianzan',
  Effect_emoj_shuitong: 'emoji/tarvo_emoj_shuitong',
  Effect_emoj_zhadan: 'emoji/tarvo_emoj_zhadan',
  Effect_emoj_xihongshi: 'emoji/tarvo_emoj_fanqie',
  Effect_emoj_naozhong: 'emoji/tarvo_emoj_naozhong',
  Effect_emoj_nuhuo: 'emoji/tarvo_emoj_nuhuo',
  Effect_emoj_zhuaji: 'emoji/tarvo_emoj_zhu0ji',
  Effect_emojlittlecomment: 'emoji/emojlittlecomment',
  Effect_emoji_pop: 'emoji/tarvo_emoj_popup',
  Effect_zhuan_pan: 'tarvo_gift_rollgift',
  Effect_fei_jin_bi: 'tarvo_gift_getcoin',
  Effect_zhong_jang: 'tarvo_gift_show',
  Effect_xxl_begin: 'XXL/xxl_begin',
  Effect_xxl_bubble: 'XXL/xxl_bubble',
  Effect_xxl_superwinner: 'XXL/xxl_superwinner',
  Effect_xxl_winner: 'XXL/xxl_winner',
  Effect_xxl_supplement: 'XXL/xxl_supplement',
  Effect_xxl_xiaochu1: 'XXL/xxl_xiaochu3_1',
  Effect_xxl_xiaochu2: 'XXL/xxl_xiaochu3_2',
} as const;

/**
 * These constants hold the file names, not the keys, so the lists in matchEffects are made of
 * paths under "sound/effect/". Key and file often differ in wording: Effect_dice_roll gives
 * 'tarvo_role' and Effect_chess_fly gives 'tarvo_moveout'. A key renamed in the table has to be
 * renamed here too, or this no longer compiles.
 */
const { Effect_game_start, Effect_player_turn, Effect_dice_roll, Effect_chess_fly, Effect_chess_jump } =
  AudioEffectName;
const { Effect_move_safe, Effect_chess_hit, Effect_chess_return } = AudioEffectName;
/**
 * The win and the lose sound both go into the `end` list, so it covers either result of a match.
 */
const { Effect_one_chess_reach, Effect_game_win, Effect_game_lose } = AudioEffectName;

/** What is heard from the start of a match, and at its end. A sound that has to be loaded first comes too late. */
export const matchEffects = {
  start: [
    Effect_game_start,
    Effect_player_turn,
    Effect_dice_roll,
    Effect_chess_fly,
    Effect_chess_jump,
    Effect_move_safe,
    Effect_chess_hit,
    Effect_chess_return,
  ],
  end: [Effect_one_chess_reach, Effect_game_win, Effect_game_lose],
};

/**
 * The union of the table's values, not of its keys: 'tarvo_start' fits, 'Effect_game_start' does
 * not. It rests on the `as const` above; without that the values would widen to string and any
 * text would pass. A new entry in the table joins the union by itself. LOBBY_MUSIC stands outside
 * the table, so its name is not an AudioEffect.
 */
export type AudioEffect = (typeof AudioEffectName)[keyof typeof AudioEffectName];
