import { type DesignNode, getOverrideValue, isOwnSlotContent, isSlotAssigned, type SceneGraph } from '#design/scene';
import { type FigGuid, guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { nodeGuidForWrite, parseFigGuidId } from './nodeGuids';

/** Names a node by its identifier. */
type GuidOf = (nodeId: string) => FigGuid | undefined;

/** The component at the end of a chain of instances that follow each other. */
export function mainComponentOf({ graph }: Pick<FigWriteContext, 'graph'>, componentId: string): string {
  const visited = new Set<string>();
  let id = componentId;
  for (let node = graph.getNode(id); node?.type === 'INSTANCE' && node.componentId; node = graph.getNode(id)) {
    if (visited.has(id)) return componentId;
    visited.add(id);
    id = node.componentId;
  }
  return id;
}

/** How addresses within instances name a layer: published ones by the key that all copies of their component share. */
export function overrideTargetGuid(context: FigWriteContext): GuidOf {
  return (nodeId) => parseFigGuidId(context.graph.getNode(nodeId)?.overrideKey) ?? nodeGuidForWrite(context, nodeId);
}

/** The node of which this one, which lies inside `owner`, is a copy. */
export function sourceComponentOf(owner: DesignNode, node: DesignNode): string | null {
  const source = getOverrideValue(owner.instanceOverrides, owner.id, node.id, 'sourceComponentId');
  return typeof source === 'string' ? source : node.componentId;
}

/** The layer of a component from which a copy descends, through however many instances. */
export function originNodeOf(graph: SceneGraph, nodeId: string | null): string | undefined {
  const visited = new Set<string>();
  let node = graph.getNode(nodeId ?? '');
  while (node && !visited.has(node.id)) {
    visited.add(node.id);
    const owner = graph.closest(node.parentId ?? '', ({ type }) => type === 'INSTANCE');
    // What an instance has put into a slot is no copy.
    if (!owner || isOwnSlotContent(graph, node.id)) return node.id;
    node = graph.getNode(sourceComponentOf(owner, node) ?? '');
  }
  return undefined;
}

/** The way from an instance to a layer in it: one identifier for each nested instance, and the layer's own. */
export function instanceGuidPath(
  graph: SceneGraph,
  instance: DesignNode,
  target: DesignNode,
  guidOf: GuidOf,
): readonly FigGuid[] | undefined {
  if (target.id === instance.id && instance.componentId) {
    const guid = guidOf(instance.componentId);
    return guid && [guid];
  }
  const steps = [target];
  for (let node = graph.parentOf(target); node?.id !== instance.id; node = graph.parentOf(node)) {
    if (!node) return undefined;
    if (node.type === 'INSTANCE') steps.unshift(node);
  }
  const path: FigGuid[] = [];
  let owner = instance;
  for (const step of steps) {
    const guid = guidOf(originNodeOf(graph, sourceComponentOf(owner, step)) ?? '');
    if (!guid) return undefined;
    path.push(guid);
    owner = step;
  }
  return path;
}

export function guidPathKey(path: readonly FigGuid[]): string {
  return path.map(guidToString).join('/');
}

/** What a file says about each layer inside an instance: what it said before, with the node's present fields laid over it. */
export function mergeInstanceAddresses(
  graph: SceneGraph,
  instance: DesignNode,
  guidOf: GuidOf,
  kept: readonly Fig.NodeChange[],
  fieldsOf: (node: DesignNode) => Fig.NodeChange,
): Fig.NodeChange[] {
  const unaddressed = kept.filter(({ guidPath }) => !guidPath?.guids);
  const entries = new Map<string, Fig.NodeChange>();
  for (const entry of kept) {
    const key = entry.guidPath?.guids && guidPathKey(entry.guidPath.guids);
    if (key !== undefined) entries.set(key, { ...entries.get(key), ...entry });
  }
  const seen = new Set<string>();
  const visit = (parent: DesignNode) => {
    for (const node of graph.getChildren(parent.id)) {
      const guids = instanceGuidPath(graph, instance, node, guidOf);
      const key = guids && guidPathKey(guids);
      // A copy of what was deleted, or one of two of the same: the file shows what the component has there.
      if (!guids || key === undefined || seen.has(key)) continue;
      seen.add(key);
      entries.set(key, { ...entries.get(key), guidPath: { guids: [...guids] }, ...fieldsOf(node) });
      if (!isSlotAssigned(graph, node)) visit(node);
    }
  };
  visit(instance);
  return [...unaddressed, ...entries.values()];
}
