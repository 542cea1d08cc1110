import type { AnyKeyRef } from '#animation/document';
import { hasLineFor } from '../rows/timelineLines';
import { isOverviewMode } from './createModes';
import type { TimelineCore } from './TimelineCore';
import type { TimelineState } from './TimelineState';

/** Lets go of selected keys that go out of sight, such as those of a layer that is folded: nobody would know any more what Delete takes. */
export function dropHiddenKeys({ input }: TimelineCore, now: TimelineState, before: TimelineState): void {
  const { selectedKeys, onSelectKeys } = input;
  if (!selectedKeys.length || places.every((place) => now[place] === before[place])) return;
  const hasPlace = (key: AnyKeyRef, { mode, effect, ...state }: TimelineState) => {
    if (key.effectId === undefined) return !isOverviewMode(mode) || hasLineFor(key, state, input);
    return mode === 'effects' && effect?.effectId === key.effectId && effect.parameter === key.parameter;
  };
  const left = selectedKeys.filter((key) => hasPlace(key, now) || !hasPlace(key, before));
  if (left.length < selectedKeys.length) onSelectKeys(left);
}

/** What decides which keys have a place. */
const places = ['mode', 'effect', 'expanded', 'folded', 'collapsed', 'filters'] satisfies (keyof TimelineState)[];
