import type { AnimationProject, CompositionFrame, Layer } from '#animation/document';

export interface ShownLayer {
  layer: Layer;
  /** The names of the instances around the layer, and its own. */
  path: string;
  /** What holds the layer, at the project's frame rate. */
  frame: CompositionFrame;
}

/** All visible layers that a vector file holds. A composition stands once, under the first instance that shows it. */
export function shownLayers(project: AnimationProject): ShownLayer[] {
  const unvisited = new Map(project.compositions?.map((composition) => [composition.id, composition]));
  const visit = (frame: CompositionFrame, parentPath: string): ShownLayer[] =>
    frame.layers
      .filter(({ visible }) => visible)
      .flatMap((layer) => {
        const path = parentPath + layer.name;
        const source = layer.compositionId === undefined ? undefined : unvisited.get(layer.compositionId);
        if (!source) return [{ layer, path, frame }];
        unvisited.delete(source.id);
        return [{ layer, path, frame }, ...visit({ ...source, fps: project.fps }, `${path} / `)];
      });
  return visit(project, '');
}
