import { type DesignNode, type SceneGraph, sharedConstraints } from '#design/scene';
import { constrainLayers } from '../update/constrainLayers';

/**
 * What was no frame goes on growing as a whole now that it is a component. This follows what is around it in place of its layers; those that did so each
 * in its own way, or by their edges, still do.
 */
export function scaleWithComponent(graph: SceneGraph, componentId: string, layers: readonly DesignNode[]): void {
  const shared = sharedConstraints(graph, layers, 'STRETCH');
  for (const field of ['horizontalConstraint', 'verticalConstraint'] as const) {
    const constraint = shared[field];
    if (constraint !== 'MIN') graph.updateNode(componentId, { [field]: constraint });
    if (constraint !== 'STRETCH') constrainLayers(graph, layers, { [field]: 'SCALE' });
  }
}
