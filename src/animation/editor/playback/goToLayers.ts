import { isLayerActiveAt, type Layer, shownTime } from '#animation/document';
import type { Editor } from '../Editor';

/** Goes to where the first of these layers begins to show something, unless one of them does already. */
export function goToLayers({ state, playback }: Editor, layers: readonly Layer[]): void {
  const shown = layers.map((layer) => ({ ...layer, ...shownTime(layer, state.view) }));
  if (shown.length && !shown.some((layer) => isLayerActiveAt(layer, state.time)))
    playback.seekTime(Math.min(...shown.map(({ inPoint }) => inPoint)));
}
