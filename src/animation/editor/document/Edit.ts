import type { AnimationProject, Layer } from '#animation/document';
import type { AnimationEditorState } from '../AnimationEditorState';

/** One change of the edited composition. */
export interface Edit {
  /** What the history of a shared project calls it. A source text. */
  label: string;
  /** Makes the changed view from the one of this moment. What it throws is shown, and nothing changes. */
  change(view: AnimationProject): AnimationProject;
  /** What is selected as soon as the change shows. */
  selection?: Partial<Selection>;
  /** False while the hand still holds it: the change shows, and is no undo step yet. */
  isStep?: boolean;
  /** The view that undo brings back, for the last step of what the hand held. */
  undoTo?: AnimationProject;
  /** What the change was made of, if that took a while. What others in a shared project have done since stays, and keeps out what doesn't fit it. */
  madeOf?: EditedView;
}

/** What the editor showed at some moment. */
export type EditedView = Pick<AnimationEditorState, 'project' | 'compositionId' | 'view'>;

export type Selection = Pick<
  AnimationEditorState,
  'selectedLayerId' | 'selectedLayerIds' | 'selectedKeys' | 'selectedPointIndex'
>;

/** One layer and nothing else. */
export function onlyLayer(selectedLayerId: string | null): Partial<Selection> {
  return { selectedLayerId, selectedLayerIds: null, selectedKeys: [] };
}

/** Several layers, the last of them as the selected one, or a single one. */
export function theseLayers(ids: readonly string[]): Partial<Selection> {
  return { ...onlyLayer(ids.at(-1) ?? null), selectedLayerIds: ids.length > 1 ? ids : null };
}

/** The same change of each of these layers. */
export function changeLayers(layers: readonly Layer[], change: (layer: Layer) => Layer): Edit['change'] {
  const ids = new Set(layers.map(({ id }) => id));
  return (view) => ({ ...view, layers: view.layers.map((layer) => (ids.has(layer.id) ? change(layer) : layer)) });
}

/** The change that puts these layers in the places of those with their ids. */
export function replaceLayers(changed: readonly Layer[]): Edit['change'] {
  const byId = new Map(changed.map((layer) => [layer.id, layer]));
  return (view) => ({ ...view, layers: view.layers.map((layer) => byId.get(layer.id) ?? layer) });
}

/** What the history calls every change of keys. */
export const keysLabel = 'Изменение ключевых кадров';

/** The change of one layer. */
export function changeLayer(
  id: string | null,
  change: (layer: Layer, view: AnimationProject) => Layer,
): Edit['change'] {
  return (view) => ({ ...view, layers: view.layers.map((layer) => (layer.id === id ? change(layer, view) : layer)) });
}
