import { type DesignNode, forEachOverride } from '#design/scene';

/** The layers of which a file speaks: all outside of instances, and those in them that were changed there. */
export function writtenLayers(nodes: ReadonlyMap<string, DesignNode>): DesignNode[] {
  const changed = new Set<string>();
  for (const { instanceOverrides } of nodes.values()) forEachOverride(instanceOverrides, (id) => changed.add(id));
  const known = new Map<string, boolean>();
  function isInInstance({ parentId }: DesignNode): boolean {
    const parent = parentId !== null && nodes.get(parentId);
    if (!parent) return false;
    let isInside = known.get(parent.id);
    if (isInside === undefined) {
      isInside = parent.type === 'INSTANCE' || isInInstance(parent);
      known.set(parent.id, isInside);
    }
    return isInside;
  }
  return Array.from(nodes.values()).filter((node) => changed.has(node.id) || !isInInstance(node));
}
