import {
  type DesignNode,
  findMainComponent,
  type GraphChange,
  getSizingMode,
  instancesAround,
  markInstanceOverrides,
  type SceneGraph,
  sizingModeWithParent,
} from '#design/scene';
import { movedLayers, resizedLayers } from './laidOutOtherwise';

/** An instance, and the sides whose length is its own now. */
type GivenSize = readonly [instance: DesignNode, sides: readonly ('width' | 'height')[]];

/** Instances that are still as large as an auto layout had made them, though it no longer says so. */
export function givenSizes(graph: SceneGraph, change: GraphChange): readonly GivenSize[] {
  const instances = [...movedLayers(change), ...resizedLayers(graph, change)].filter(
    (node) => node.type === 'INSTANCE' && graph.getNode(node.id) && !instancesAround(graph, node).length,
  );
  return sizesUnlikeComponents(graph, [...new Set(instances)]);
}

/**
 * Of these layers, the instances whose sizes neither their components nor anything around them explains. Where a component hugs its content, one that
 * doesn't is as large by itself.
 */
export function sizesUnlikeComponents(graph: SceneGraph, layers: readonly DesignNode[]): readonly GivenSize[] {
  return layers.flatMap((layer) => {
    const sides = (['width', 'height'] as const).filter((side) => isGiven(graph, layer, side));
    return sides.length ? [[layer, sides]] : [];
  });
}

/** They stay so when their components change. */
export function keepGivenSizes(graph: SceneGraph, sizes: readonly GivenSize[]): void {
  for (const [{ id }, sides] of sizes) markInstanceOverrides(graph, id, sides);
}

function isGiven(graph: SceneGraph, instance: DesignNode, side: 'width' | 'height'): boolean {
  const component = instance.type === 'INSTANCE' ? findMainComponent(graph, instance) : undefined;
  if (!component || instance.instanceOverrides.self.has(side) || instance.boundVariables[side]) return false;
  const axis = side === 'width' ? 'HORIZONTAL' : 'VERTICAL';
  if (getSizingMode(graph, instance, axis) !== 'FIXED') return false;
  const length = (component[side] * instance.componentScale) / component.componentScale;
  return Math.abs(instance[side] - length) > 0.01 || sizingModeWithParent(null, component, axis) === 'HUG';
}
