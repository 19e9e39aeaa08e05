/*
 * Turns a kind of fish into the name of its picture; a missing or unknown kind gets the octopus.
 */
import { EliminatType } from '@/rewards/activities/ActivityInfo';

const pictures: { readonly [kind: number]: string } = {
  [EliminatType.Green_Fish]: 'green',
  [EliminatType.Sea_Lion]: 'sealion',
  [EliminatType.Puffer]: 'puffer',
  [EliminatType.Octopus]: 'octopus',
  [EliminatType.Shark]: 'shark',
};

/** The picture of a kind of fish. */
export const fishPicture = (kind = 0) => `fish/${pictures[kind] ?? 'octopus'}`;
