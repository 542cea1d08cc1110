import type { SceneGraph } from '../document/SceneGraph';
import { hasEngineMetadata } from '../metadata/engineMetadata';
import { NodeMetadataKeys } from '../metadata/nodeMetadataKeys';

/** Components that were saved for the instances of deleted ones go when the last of these has gone. */
export function removeUnusedStandIns(graph: SceneGraph): void {
  const standIns = [...graph.getAllNodes()].filter(
    ({ type, pluginData }) => type === 'COMPONENT' && hasEngineMetadata(pluginData, NodeMetadataKeys.standIn),
  );
  if (!standIns.length) return;
  const offered = new Set(
    [...graph.getAllNodes()].flatMap(({ componentPropertyDefinitions, componentPropertyAssignments }) => [
      ...componentPropertyDefinitions.flatMap(({ defaultValue, preferredValues = [] }) => [
        defaultValue,
        ...preferredValues,
      ]),
      ...Object.values(componentPropertyAssignments),
    ]),
  );
  const unused = standIns.filter(({ id }) => !offered.has(id) && !graph.getInstances(id).length);
  for (const { id } of unused) graph.deleteNode(id);
  // They may have had the last instances of others.
  if (unused.length) removeUnusedStandIns(graph);
}
