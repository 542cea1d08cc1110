import { type RefObject, useLayoutEffect, useRef } from 'react';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { useEditor } from '../../useEditor';

/**
 * Keeps an element as the state has it: `draw` runs at once whenever one of the named fields changes, and the component isn't drawn again.
 * Both have to stay the same from one drawing of the component to the next.
 */
export function useDrawn<Drawn extends Element>(
  fields: readonly (keyof AnimationEditorState)[],
  draw: (element: Drawn, state: AnimationEditorState) => void,
): RefObject<Drawn | null> {
  const { store } = useEditor();
  const element = useRef<Drawn>(null);
  useLayoutEffect(() => {
    if (element.current) draw(element.current, store.getState());
    return store.subscribe((state, before) => {
      if (element.current && fields.some((field) => state[field] !== before[field])) draw(element.current, state);
    });
  }, [store, fields, draw]);
  return element;
}

/** The fields on which depends where the composition's points are shown. */
export const placeFields = ['view', 'stageSize', 'zoom', 'pan'] as const satisfies (keyof AnimationEditorState)[];

/** Besides those, the fields on which depends what can be taken hold of. */
export const handleFields = [
  ...placeFields,
  'time',
  'playing',
  'selectedLayerId',
  'selectedLayerIds',
  'selectedPointIndex',
] as const satisfies (keyof AnimationEditorState)[];
