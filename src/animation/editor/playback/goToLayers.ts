import { isLayerActiveAt, type Layer } from '#animation/document';
import type { Editor } from '../Editor';

/** Goes to where the first of these layers begins, unless one of them shows already. */
export function goToLayers({ state, playback }: Editor, layers: readonly Layer[]): void {
  if (layers.length && !layers.some((layer) => isLayerActiveAt(layer, state.time)))
    playback.seekTime(Math.min(...layers.map(({ inPoint }) => inPoint)));
}
