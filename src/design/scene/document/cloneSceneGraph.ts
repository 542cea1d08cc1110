import { createPauses } from '#basics';
import { createDesignNode } from '../nodes/createDesignNode';
import type { DesignNode } from '../nodes/DesignNode';
import { SceneGraph } from './SceneGraph';

/** A copy whose nodes and tables can change without the design's; what lies in their fields is shared, so replace it. */
export function cloneSceneGraph(graph: SceneGraph): SceneGraph {
  const copy = cloneTables(graph);
  for (const node of graph.nodes.values()) copy.nodes.set(node.id, copyNode(node));
  return copy;
}

/** The same of a design that nobody changes meanwhile, while the page goes on. */
export async function cloneInPieces(graph: SceneGraph): Promise<SceneGraph> {
  const copy = cloneTables(graph);
  const pause = createPauses();
  for (const node of graph.nodes.values()) {
    copy.nodes.set(node.id, copyNode(node));
    await pause();
  }
  return copy;
}

function cloneTables(graph: SceneGraph): SceneGraph {
  const copy = new SceneGraph();
  const { rootId, figKiwiVersion, figSchemaDeflated, documentColorSpace } = graph;
  return Object.assign(copy, {
    rootId,
    figKiwiVersion,
    figSchemaDeflated,
    documentColorSpace,
    nodes: new Map(),
    images: new Map(graph.images),
    variables: new Map(Array.from(graph.variables, ([id, variable]) => [id, { ...variable }])),
    variableCollections: new Map(Array.from(graph.variableCollections, ([id, each]) => [id, { ...each }])),
    activeMode: new Map(graph.activeMode),
    enabledLibraries: new Map(graph.enabledLibraries),
    instanceIndex: new Map(Array.from(graph.instanceIndex, ([id, instances]) => [id, new Set(instances)])),
  });
}

/** Of the same shape as the node: browsers make and read such copies several times as fast as spread ones. */
export function copyNode(node: DesignNode): DesignNode {
  return createDesignNode(() => node.id, node.type, node);
}
