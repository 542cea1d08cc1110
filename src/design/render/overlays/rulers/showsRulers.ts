import type { DrawnState } from '../../core/DrawnState';

/** Narrow windows have no room for rulers. */
export function showsRulers({ showRulers }: Pick<DrawnState, 'showRulers'>): boolean {
  return showRulers && !(globalThis.innerWidth < 768);
}
