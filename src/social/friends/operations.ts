import { ConstDefine } from '@/core/const/ConstDefine';
import { toast } from '@/core/ui/toast';
import { getSliptText } from '@/core/util/names';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { OP_TYPE, FRIENDS_OPERATION_ERR_CODE as Refusal } from '@/protocol/lobby/friends';
import { EM_FRIEND_TYPE } from '@/protocol/lobby/personalInfo';
import { textOf } from '@/text';

interface Candidate {
  uin: number;
  nickName: string;
  isReqAdd?: boolean | undefined;
}

type Answers = { readonly [result: number]: string };

const full = {
  [Refusal.EM_ERR_FRIEND_LIST_FULL]: 'Tips.Friend_Err_List_Full',
  [Refusal.EM_ERR_PEER_FRIEND_LIST_FULL]: 'Tips.Friend_Err_Peer_Friend_List_Full',
  [Refusal.EM_ERR_ALREADY_IN_GAME_FRIEND_LIST]: 'Tips.Friend_Err_Already_In_Game_List',
};

/** What the player is told of the service's answers, by operation. Where nothing stands, nothing is said. */
const answers: { readonly [operation: number]: Answers } = {
  [OP_TYPE.OP_TYPE_ADD]: {
    ...full,
    0: 'Tips.Tips_Friend_Req',
    [Refusal.EM_ERR_ALREADY_IN_ADD_LIST]: 'Tips.Tips_Friend_Req',
    [Refusal.EM_ERR_PLAYER_REFUSE_ADD]: 'Tips.Friend_Err_Player_Refuse_Add',
    [Refusal.EM_ERR_ALREADY_IN_PLAT_FRIEND_LIST]: 'Tips.Friend_Err_Already_In_Platform_List',
  },
  [OP_TYPE.OP_TYPE_ACCEPT]: {
    ...full,
    0: 'Tips.Tips_Friend_AcceptSucc',
    [Refusal.EM_ERR_ALREADY_IN_PLAT_FRIEND_LIST]: 'Tips.Friend_Err_Already_In_Game_List',
  },
};

/**
 * Whether a request to a player of the same match is under way, as far as this one learns. There a refusal is not told:
 * it looks like a request that was sent.
 */
export function isAsked(verdict?: number): boolean {
  const { EM_ERR_ALREADY_IN_ADD_LIST, EM_ERR_PLAYER_REFUSE_ADD } = Refusal;
  return verdict === 0 || verdict === EM_ERR_ALREADY_IN_ADD_LIST || verdict === EM_ERR_PLAYER_REFUSE_ADD;
}

/** Asks a player to be a friend. He counts as asked until it turns out that he was not. */
export function askToBeFriend(source: number, person: Candidate, changed: () => void): void {
  person.isReqAdd = true;
  changed();
  operate(source, OP_TYPE.OP_TYPE_ADD, person, (result) => {
    if (result !== undefined) return;
    person.isReqAdd = false;
    changed();
  });
}

/**
 * Asks the service for a friend operation (`OP_TYPE`) with another player, and tells this one what came of it.
 * `source` is a value of `SOURCE_TYPE`. `done` gets the service's verdict, or nothing when there is none.
 */
export function operate(
  source: number,
  operation: number,
  { uin, nickName }: { uin: number; nickName: string },
  done: (result?: number) => void = () => {},
): void {
  MirvoFacade.getHallManager().ReqOPFriendMsgPara(source, operation, uin, (_result, answer) => {
    if (answer?.OpType.tvalue !== operation) {
      done();
      return;
    }
    const result = answer.Result.tvalue;
    const text = answers[operation]?.[result];
    const name = getSliptText(nickName, ConstDefine.NAME_MAX_LENGTH, true);
    if (text) toast(textOf(text, { name }));
    done(result);
  });
}

/** By relation to another player, the friend operation to offer. */
const friendOperations: { [relation: number]: number } = {
  [EM_FRIEND_TYPE.EM_FRIEND_TYPE_NONE]: OP_TYPE.OP_TYPE_ADD,
  [EM_FRIEND_TYPE.EM_FRIEND_TYPE_PLAT]: OP_TYPE.OP_TYPE_DEL,
  [EM_FRIEND_TYPE.EM_FRIEND_TYPE_GAME]: OP_TYPE.OP_TYPE_DEL,
  [EM_FRIEND_TYPE.EM_FRIEND_TYPE_REQUEST]: OP_TYPE.OP_TYPE_ADD,
  [EM_FRIEND_TYPE.EM_FRIEND_TYPE_IGNORE]: OP_TYPE.OP_TYPE_ADD,
};

/** The friend operation to offer to a player of this relation; 0 for an unknown one. */
export function getFriendOpType(relation: number): number {
  const operation = friendOperations[relation];
  if (operation) return operation;
  MirvoFacade.getLogger().error(`getFriendOpType unknown relation = ${relation}`);
  return 0;
}
