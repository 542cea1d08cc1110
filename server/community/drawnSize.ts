import type { AnimationProject, Layer } from '#animation/document';

/** Characters of all layers that the project draws in its time: a composition counts again with every instance of it. */
export function drawnSize({ layers, compositions = [] }: AnimationProject): number {
  const known = new Map<string, number>();

  function sizeOf(layer: Layer): number {
    const source = compositions.find(({ id }) => id === layer.compositionId);
    if (!source) return JSON.stringify(layer).length;
    const size = known.get(source.id) ?? sumOf(source.layers);
    known.set(source.id, size);
    return size;
  }

  function sumOf(list: readonly Layer[]): number {
    return list.reduce((sum, layer) => sum + sizeOf(layer), 0);
  }

  return sumOf(layers);
}
