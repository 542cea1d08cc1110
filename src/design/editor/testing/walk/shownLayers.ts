import { isDeepEqual, Matrix2D } from '#basics';
import {
  boundPaintColors,
  type DesignNode,
  fieldsWith,
  GROUP_NODE_TYPES,
  getWorldMatrix,
  type SceneGraph,
} from '#design/scene';
import type { Editor } from '../../core/createEditor';

/** All that drawing reads of the layers that show, with their places on the page, by their ids. Groups are as large as what they hold. */
export function shownLayers(graph: SceneGraph): ReadonlyMap<string, Readonly<Record<string, unknown>>> {
  const shown = new Map<string, Record<string, unknown>>();
  const visit = (node: DesignNode) => {
    if (!node.visible) return;
    const { width, height, type } = node;
    const corners = Matrix2D.mapPoints(getWorldMatrix(node, graph), [0, 0, width, 0, 0, height]);
    const painted = { ...node, ...boundPaintColors(graph, node) };
    const look = Object.fromEntries(drawnFields.map((field) => [field, painted[field]]));
    if (type !== 'CANVAS' && !GROUP_NODE_TYPES.has(type)) shown.set(node.id, { corners, ...look });
    for (const child of graph.getChildren(node.id)) visit(child);
  };
  for (const page of graph.getPages()) visit(page);
  return shown;
}

const drawnFields = [
  ...fieldsWith('text', 'words', 'lines', 'ink'),
  ...fieldsWith('layout', 'outline'),
  ...(['strokes', 'effects', 'opacity', 'blendMode'] as const),
];

/** What looks otherwise than before, or no longer shows though it is still there. */
export function changedLook(graph: SceneGraph, before: ReturnType<typeof shownLayers>): string | undefined {
  const after = shownLayers(graph);
  for (const [id, look] of before) {
    const node = graph.getNode(id);
    if (!node) continue;
    for (const [field, value] of Object.entries(look)) {
      const now = after.get(id)?.[field];
      if (isSameLook(value, now)) continue;
      return `${node.type} ${node.name} (${id}) looked otherwise: ${field} was ${JSON.stringify(value)} and is ${JSON.stringify(now)}`;
    }
  }
  return undefined;
}

function isSameLook(a: unknown, b: unknown): boolean {
  if (typeof a === 'number' && typeof b === 'number') return Math.abs(a - b) < 0.01;
  if (Array.isArray(a) && Array.isArray(b))
    return a.length === b.length && a.every((each, k) => isSameLook(each, b[k]));
  return isDeepEqual(a, b);
}

/** Whether the command may change nothing that is drawn, as the design is now. */
export function keepsLook({ graph, state }: Editor, command: string): boolean {
  if (namingCommands.has(command)) return true;
  const isFree = (node: DesignNode) =>
    node.layoutPositioning === 'ABSOLUTE' || (graph.parentOf(node)?.layoutMode ?? 'NONE') === 'NONE';
  return wrappingCommands.has(command) && graph.getNodes(state.selectedIds).every(isFree);
}

const namingCommands: ReadonlySet<string> = new Set<keyof Editor | 'rename all components'>([
  'renameNode',
  'renameSelected',
  'renameCollection',
  'renameVariable',
  'renameMode',
  'addMode',
  'addVariantValue',
  'renameVariantValue',
  'renamePropertyDefinition',
  'createComponentProperty',
  'exposeComponentProperty',
  'renameComponentProperty',
  'moveComponentProperty',
  'setInstanceExposed',
  'convertToSlot',
  'updateSlot',
  'setBehaviour',
  'toggleNodeLock',
  'addGuide',
  'selectAll',
  'prepareCopy',
]);

/** They put layers into others, take them out, or copy them. */
const wrappingCommands: ReadonlySet<string> = new Set<keyof Editor>([
  'groupSelected',
  'frameSelection',
  'ungroupSelected',
  'unframeSelection',
  'createComponentFromSelection',
  'createComponentSetFromComponents',
  'detachInstance',
  'duplicateSelected',
]);
