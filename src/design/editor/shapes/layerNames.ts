import { type DesignNodeType, escapeRegExp, type SceneGraph } from '#design/scene';

/** What a layer of the type is called: "Boolean operation". */
export function typeDisplayName(type: DesignNodeType): string {
  const words = type.toLowerCase().replaceAll('_', ' ');
  return words[0].toUpperCase() + words.slice(1);
}

/** The base with the next free number on the node's page. */
export function nextNumberedName(graph: SceneGraph, nodeId: string, base: string): string {
  const pattern = new RegExp(`^${escapeRegExp(base)} (\\d+)$`);
  const layers = graph.flattenTree(graph.pageOf(nodeId) ?? graph.rootId);
  const numbers = layers.map(({ node }) => Number(pattern.exec(node.name)?.[1] ?? 0));
  return `${base} ${numbers.reduce((most, number) => Math.max(most, number), 0) + 1}`;
}

/** The name of a new layer under the parent. */
export function newLayerName(graph: SceneGraph, type: DesignNodeType, parentId: string): string {
  const name = typeDisplayName(type);
  return numberedTypes.has(type) ? nextNumberedName(graph, parentId, name) : name;
}

const numberedTypes: ReadonlySet<DesignNodeType> = new Set([
  'FRAME',
  'SECTION',
  'RECTANGLE',
  'ELLIPSE',
  'LINE',
  'POLYGON',
  'STAR',
]);
