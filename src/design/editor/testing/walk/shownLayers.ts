import { isDeepEqual, type Matrix, Matrix2D } from '#basics';
import { comparable } from '#design/formats/testing';
import {
  boundPaintColors,
  type DesignNode,
  fieldsWith,
  GROUP_NODE_TYPES,
  getWorldMatrix,
  keepsOutlines,
  type SceneGraph,
} from '#design/scene';
import type { Editor } from '../../core/createEditor';

type Look = Readonly<Record<string, unknown>>;

/** All that drawing reads of the layers that show, with their places on the page, by their ids. Groups are as large as what they hold. */
export function shownLayers(graph: SceneGraph): ReadonlyMap<string, Look> {
  return new Map(graph.getPages().flatMap((page) => [...looksWithin(graph, page, Matrix2D.identity())]));
}

function looksWithin(graph: SceneGraph, root: DesignNode, toShown: Matrix): ReadonlyMap<string, Look> {
  const shown = new Map<string, Look>();
  const visit = (node: DesignNode, around: number) => {
    if (!node.visible && node !== root) return;
    const { width, height, type } = node;
    const place = Matrix2D.multiply(toShown, getWorldMatrix(node, graph));
    const corners = Matrix2D.mapPoints(place, [0, 0, width, 0, 0, height]);
    const painted = { ...node, ...boundPaintColors(graph, node) };
    const fields = fieldsToCompare(node);
    const look = Object.fromEntries(fields.map((field) => [field, painted[field]]));
    // What fades a group fades its layers.
    const opacity = around * node.opacity;
    if (type !== 'CANVAS' && !GROUP_NODE_TYPES.has(type)) shown.set(node.id, { corners, ...look, opacity });
    for (const child of graph.getChildren(node.id)) visit(child, opacity);
  };
  visit(root, 1);
  return shown;
}

function fieldsToCompare(node: DesignNode): readonly (keyof DesignNode)[] {
  if (node.type === 'TEXT') return [...drawnFields, ...textFields];
  return keepsOutlines(node) ? drawnFields : drawnFields.filter((field) => !outlines.has(field));
}

/** Boxes, stars and the like are drawn from their sizes. */
const outlines: ReadonlySet<keyof DesignNode> = new Set(['vectorNetwork', 'fillGeometry', 'strokeGeometry']);

const drawnFields = [
  ...fieldsWith('layout', 'outline'),
  ...(['fills', 'strokes', 'effects', 'opacity', 'blendMode'] as const),
];
const textFields = fieldsWith('text', 'words', 'lines', 'ink');

/** What a layer shows with all that it holds, wherever it lies. */
export function lookOf(graph: SceneGraph, root: DesignNode): readonly Look[] {
  // Groups get other boxes, so the first layer that draws something tells where all of it lies.
  const first = [root, ...graph.flattenTree(root.id).map(({ node }) => node)].find(
    ({ type }) => !GROUP_NODE_TYPES.has(type),
  );
  const toFirst = first && Matrix2D.invert(getWorldMatrix(first, graph));
  const shown = looksWithin(graph, root, toFirst ?? Matrix2D.identity());
  return Array.from(shown, ([id, look]) => ({ layer: graph.getNode(id)?.name, ...look }));
}

/** What a copy of a layer shows otherwise. */
export function changedCopy(look: readonly Look[], graph: SceneGraph, copy: DesignNode): string | undefined {
  const copied = lookOf(graph, copy);
  // Copied shaders draw pictures of their own.
  const textOf = (value: unknown) => comparable(value)?.replace(/"imageHash":"\w+"/g, '');
  const isSame = (a: unknown, b: unknown) => isSameLook(a, b) || textOf(a) === textOf(b);
  // Runs and features files say in another way, and copies of components are called otherwise.
  for (const [k, { layer, styleRuns: _runs, fontFeatures: _features, ...expected }] of look.entries()) {
    const changed = differentField(expected, copied[k], isSame);
    if (changed) return `the copy of ${layer} in ${copy.name} (${copy.id}) looks otherwise: ${changed}`;
  }
  return undefined;
}

function describe({ type, name, id }: DesignNode): string {
  return `${type} ${name} (${id})`;
}

function differentField(
  look: Look,
  now: Look = {},
  isSame: (a: unknown, b: unknown, field: string) => boolean = isSameLook,
): string | undefined {
  const changed = Object.entries(look).find(([field, value]) => !isSame(value, now[field], field));
  if (!changed) return undefined;
  const [field, value] = changed;
  return `${field} was ${JSON.stringify(value)} and is ${JSON.stringify(now[field])}`;
}

/** What looks otherwise than before, or no longer shows. `dissolves`: frames and groups may have given way to what they held, which has their looks then. */
export function changedLook(
  graph: SceneGraph,
  before: ReturnType<typeof shownLayers>,
  dissolves = false,
): string | undefined {
  const after = shownLayers(graph);
  const isSame = (a: unknown, b: unknown, field: string) => isSameLook(a, b) || (dissolves && handedOn.has(field));
  for (const [id, look] of before) {
    const node = graph.getNode(id);
    if (!node && dissolves) continue;
    if (!node) return `${id} is gone`;
    const changed = differentField(look, after.get(id), isSame);
    if (changed) return `${describe(node)} looked otherwise: ${changed}`;
  }
  return undefined;
}

const handedOn: ReadonlySet<string> = new Set<keyof DesignNode>(['blendMode', 'effects']);

function isSameLook(a: unknown, b: unknown): boolean {
  if (typeof a === 'number' && typeof b === 'number') return Math.abs(a - b) < 0.01;
  if (Array.isArray(a) && Array.isArray(b))
    return a.length === b.length && a.every((each, k) => isSameLook(each, b[k]));
  return isDeepEqual(a, b);
}

/** Whether the command may change nothing that is drawn, as the design is now. */
export function keepsLook({ graph, state }: Editor, command: string): boolean {
  if (namingCommands.has(command)) return true;
  if (!wrappingCommands.has(command)) return false;
  // A mask cuts only what lies beside it.
  const selected = graph.getNodes(state.selectedIds);
  if (selected.some(({ id, isMask }) => isMask || graph.getChildren(id).some((child) => child.isMask))) return false;
  // Groups are as large as what shows of them, and frames lay themselves out around that.
  if (selected.some(({ type, visible, childIds }) => !visible || (type === 'GROUP' && !childIds.length))) return false;
  if (command === 'detachInstance' && selected.some((node) => holdsSizedText(graph, node))) return false;
  // A set makes room for another variant.
  const isVariant = (node: DesignNode) => graph.parentOf(node)?.type === 'COMPONENT_SET';
  if (command === 'duplicateSelected' && selected.some(isVariant)) return false;
  // An instance can have an auto layout that its component lacks. What leaves one grows from the middle of its words there.
  const isMoved = (node: DesignNode): boolean => {
    const followed = graph.getNode(node.componentId ?? '');
    const isSetFree = command === 'unframeSelection' && state.selectedIds.has(followed?.parentId ?? '');
    return isSetFree || state.selectedIds.has(node.id) || (followed !== undefined && isMoved(followed));
  };
  return [...graph.getAllNodes()].every((node) => !isMoved(node) || isPlacedFreely(graph, node));
}

/** A text that only an instance has given a size lies where the nearest component has the one that grows with its words. */
function holdsSizedText(graph: SceneGraph, { id }: DesignNode): boolean {
  return graph.flattenTree(id).some(({ node }) => {
    const followed = graph.getNode(node.componentId ?? '');
    return followed?.textAutoResize === 'WIDTH_AND_HEIGHT' && node.textAutoResize !== followed.textAutoResize;
  });
}

export function isPlacedFreely(graph: SceneGraph, node: DesignNode): boolean {
  return node.layoutPositioning === 'ABSOLUTE' || (graph.parentOf(node)?.layoutMode ?? 'NONE') === 'NONE';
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
