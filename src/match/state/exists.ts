import { MirvoFacade } from '@/mirvo/MirvoFacade';

/**
 * Whether a number from the server names one of so many seats, tokens or squares. It may be any number: what does not
 * exist is logged here, and whoever asks leaves it out.
 */
export function exists(thing: 'seat' | 'token' | 'square', index: number, count: number): boolean {
  const does = Number.isInteger(index) && index >= 0 && index < count;
  if (!does) MirvoFacade.getLogger().error(`there is no ${thing} ${index} among ${count}`);
  return does;
}
