import { tellComingSoon } from '../comingSoon';
import type { Recruitment } from './recruitment';

/** Joins somebody in the room that he waits in. */
export function joinRoom(_room: Recruitment): void {
  tellComingSoon();
}
