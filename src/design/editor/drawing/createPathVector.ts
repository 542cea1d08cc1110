/*
 * Maps a network from canvas coordinates into the parent's space and creates a vector of it there,
 * within one recorded step.
 */
import { Matrix2D } from '#basics';
import { createVectorFromNetwork } from '#design/formats';
import { containerWorldMatrix, type DesignNode, transformVectorNetwork, type VectorNetwork } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable } from '../guards/ensureInstancePartsEditable';

/** A vector of what was drawn on the canvas, in whichever space the parent has. */
export function createPathVector(
  context: EditorContext,
  parentId: string,
  network: VectorNetwork,
  properties: Partial<DesignNode>,
): string | null {
  const { graph, recordStep } = context;
  // A matrix without an inverse, as with a scale of zero, leaves the coordinates as they are.
  const inverse = Matrix2D.invert(containerWorldMatrix(graph.getNode(parentId), graph)) ?? Matrix2D.identity();
  return recordStep('Create vector', () => {
    // This may claim slots for the instance, so it belongs inside the step and before the vector
    // is created.
    if (!ensureInstancePartsEditable(context, [parentId]))
      throw new Error('Cannot add a layer to the locked part of an instance');
    const vector = createVectorFromNetwork(graph, parentId, transformVectorNetwork(inverse, network), properties);
    return vector?.id ?? null;
  });
}
