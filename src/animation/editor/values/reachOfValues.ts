import type { AnimatableProperty, Layer } from '#animation/document';
import { shownProperties } from '#animation/timeline';
import type { AnimationEditorState } from '../AnimationEditorState';
import type { Editor } from '../Editor';
import { editableChoice } from '../layers/chosenLayers';
import { findEditableLayer } from '../layers/findLayer';
import { strokedTogether } from './strokedTogether';

/** The layers that a value from the panel is for, and the keys beside it. The selected one comes last; nothing while that can't be changed. */
export function layersReached(editor: Editor, property: AnimatableProperty): readonly Layer[] {
  const named = findEditableLayer(editor, editor.state.selectedLayerId);
  if (!named) return [];
  const together = looks[property]?.(editor.state) ?? [];
  return together.includes(named) ? [...together.filter((layer) => layer !== named), named] : [named];
}

/** As with a colour, all layers that are chosen together take them. Places and sizes are for one alone: they would lie on each other. */
const looks: Partial<Record<AnimatableProperty, (state: AnimationEditorState) => readonly Layer[]>> = {
  opacity: editableChoice,
  strokeWidth: strokedTogether,
};

/** The properties that get values, keys and curves together: while proportions are kept, both sides or both scales. The given one comes last. */
export function linkedProperties(
  property: AnimatableProperty,
  { aspectLocked }: Pick<AnimationEditorState, 'aspectLocked'>,
): readonly AnimatableProperty[] {
  if (!aspectLocked || !proportional.has(property)) return [property];
  return [...shownProperties(property).filter((other) => other !== property), property];
}

const proportional: ReadonlySet<AnimatableProperty> = new Set(['width', 'height', 'scaleX', 'scaleY']);
