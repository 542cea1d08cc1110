import { fire } from '#platform';
import type { Surroundings } from '../StudioServices';

/** Closes what lies over the screen besides dialogs: a menu, else what an editor has open there. False when there is nothing. */
export function stepBack({ closeMenu, events }: Surroundings): boolean {
  return closeMenu() || !fire(events, 'frestovane-step-back');
}
