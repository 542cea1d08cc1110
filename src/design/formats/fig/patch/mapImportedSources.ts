import type { ReaderCheckpoint } from '../session/ReaderCheckpoint';

/** The nodes by the records that they came from. Layers inside instances have none: their component's count. */
export function mapImportedSources({ sources, components }: ReaderCheckpoint): ReadonlyMap<string, string> {
  const nodeIds = new Map(sources);
  for (const [componentId, { rootId, nodes }] of components) {
    nodeIds.set(componentId, rootId);
    const instances: (readonly string[])[] = [];
    for (const { path, nodeId, mainComponentId } of nodes) {
      const id = path.at(-1);
      if (id === undefined || instances.some((around) => around.every((step, k) => path[k] === step))) continue;
      nodeIds.set(id, nodeId);
      if (mainComponentId !== null) instances.push(path);
    }
  }
  return nodeIds;
}
