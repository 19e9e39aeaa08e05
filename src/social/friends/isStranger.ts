import { EM_FRIEND_TYPE } from '@/protocol/lobby/personalInfo';

const { EM_FRIEND_TYPE_NONE, EM_FRIEND_TYPE_REQUEST } = EM_FRIEND_TYPE;

/** Whether a player of this relation, a value of `EM_FRIEND_TYPE`, can still be asked to be a friend. */
export const isStranger = (relation: number): boolean =>
  relation === EM_FRIEND_TYPE_NONE || relation === EM_FRIEND_TYPE_REQUEST;
