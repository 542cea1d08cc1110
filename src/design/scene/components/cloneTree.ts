import type { NodeGraph } from '../document/NodeGraph';
import type { SceneGraph } from '../document/SceneGraph';
import { separateShaders } from '../metadata/separateShaders';
import { cloneNodeFields } from '../nodes/cloneNodeFields';
import type { DesignNode } from '../nodes/DesignNode';
import { writable } from '../nodes/NodeRecord';
import { comesWithComponent } from './comesWithComponent';
import { countingBindings } from './countingBindings';
import type { InstanceOverrides } from './InstanceOverrides';
import { layersBelow } from './layersBelow';
import { instancesAround } from './links';
import { placeIfOutdated } from './settledBoxes';
import { releaseCopy } from './strayInstances';
import { takeOverrides } from './takeOverrides';

/** A copy of the node with all that it holds; instances stay instances of their components. It may come from an earlier state of the document. */
export function cloneTree(
  graph: SceneGraph,
  id: string,
  parentId: string,
  overrides: Partial<DesignNode>,
  origin: NodeGraph = graph,
): DesignNode | null {
  const node = origin.getNode(id);
  if (!node) return null;
  const copies = new Map<string, DesignNode>();
  // Listed beforehand, for the copy may come to lie in the original.
  const originals = [node, ...origin.flattenTree(id).map((each) => each.node)];
  graph.copyDuring(() => {
    for (const original of originals) {
      const parent = original === node ? undefined : copies.get(original.parentId ?? '');
      const fields = cloneNodeFields(original, null);
      const copy = graph.createNode(original.type, parent?.id ?? parentId, {
        ...fields,
        ...bindingsAlone(origin, original, copies),
        ...(!comesWithComponent(origin, original, copies) && unpublished),
        source: { ...fields.source, id: null, orderKey: null },
        ...(original === node && overrides),
      });
      copies.set(original.id, copy);
    }
  });
  for (const each of copies.values()) {
    if (each.instanceOverrides.descendants.size) {
      writable(each).instanceOverrides = forCopies(each.instanceOverrides, copies);
    }
  }
  const copy = copies.get(id);
  if (copy) standAlone(graph, copy, instancesAround(origin, node), copies);
  if (origin !== graph) for (const each of copies.values()) placeIfOutdated(graph, each, origin);
  // Layers that follow a component share its images.
  for (const each of copies.values()) if (!each.componentId) separateShaders(graph, each);
  for (const each of copies.values()) if (each.type === 'INSTANCE') releaseCopy(graph, each);
  return copy ?? null;
}

/** By these, files and libraries know the original. */
const unpublished = { componentKey: null, sourceLibraryKey: null, publishId: null, overrideKey: null };

/** What changes of a layer's variables if no instance around it is copied, too. */
function bindingsAlone(
  origin: NodeGraph,
  original: DesignNode,
  copies: ReadonlyMap<string, DesignNode>,
): Partial<DesignNode> {
  if (original.type === 'INSTANCE') return {};
  const bindings = countingBindings(origin, original);
  const isSame = bindings.boundVariables === original.boundVariables;
  return isSame || instancesAround(origin, original).some(({ id }) => copies.has(id)) ? {} : bindings;
}

/** A layer from within instances no longer follows what they show, and keeps what they had changed in it. */
function standAlone(
  graph: SceneGraph,
  copy: DesignNode,
  around: readonly DesignNode[],
  copies: ReadonlyMap<string, DesignNode>,
): void {
  for (const layer of [copy, ...(copy.type === 'INSTANCE' ? [] : layersBelow(graph, copy.id))]) {
    if (layer.type !== 'INSTANCE') writable(layer).componentId = null;
    else for (const { instanceOverrides } of around) takeOverrides(graph, forCopies(instanceOverrides, copies), layer);
  }
}

/** What an instance changed in its layers holds for the copies of those layers. */
function forCopies(
  { self, descendants }: InstanceOverrides,
  copies: ReadonlyMap<string, DesignNode>,
): InstanceOverrides {
  return { self, descendants: new Map([...descendants].map(([id, fields]) => [copies.get(id)?.id ?? id, fields])) };
}
