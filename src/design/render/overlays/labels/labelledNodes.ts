import { type DesignNode, NodeMetadataKeys, readEngineMetadata, type SceneGraph } from '#design/scene';
import { SceneChanges } from '../../core/SceneChanges';

export type LabelKind = 'frame' | 'section' | 'component';

/** A node whose name stands on the canvas. */
export interface LabelledNode {
  readonly node: DesignNode;
  readonly kind: LabelKind;
  /** A section in another one has its label inside. */
  readonly isNested: boolean;
  /** A component in its set. */
  readonly isVariant: boolean;
}

/** The nodes of a page that have labels, from the bottom up: what lies on it or in its sections, and components. Looked for after changes only. */
export function labelledNodes(graph: SceneGraph, pageId: string): readonly LabelledNode[] {
  const version = SceneChanges.of(graph).versionOf(pageId);
  const last = found.get(graph);
  if (last?.pageId === pageId && last.version === version) return last.nodes;
  const page = graph.getNode(pageId);
  const nodes = page ? collect(graph, page, false) : [];
  found.set(graph, { pageId, version, nodes });
  return nodes;
}

const found = new WeakMap<SceneGraph, { pageId: string; version: number; nodes: readonly LabelledNode[] }>();

function collect(graph: SceneGraph, parent: DesignNode, isNested: boolean): LabelledNode[] {
  return graph.getChildren(parent.id).flatMap((node) => {
    if (!node.visible) return [];
    const kind = labelKind(node, parent);
    const inside = collect(graph, node, isNested || node.type === 'SECTION');
    return kind ? [{ node, kind, isNested, isVariant: parent.type === 'COMPONENT_SET' }, ...inside] : inside;
  });
}

function labelKind(node: DesignNode, parent: DesignNode): LabelKind | null {
  const isOnCanvas = parent.type === 'CANVAS' || parent.type === 'SECTION';
  if (node.type === 'SECTION') return 'section';
  if (node.type === 'COMPONENT' || node.type === 'COMPONENT_SET') {
    return isOnCanvas || parent.type === 'COMPONENT_SET' ? 'component' : null;
  }
  const isFrame = node.type === 'FRAME' && isOnCanvas;
  return isFrame && !readEngineMetadata(node.pluginData, NodeMetadataKeys.icon) ? 'frame' : null;
}
