import {
  type DesignNode,
  forgetHuggedSize,
  getHuggedSize,
  isTurned,
  type NodeChanges,
  type Point,
  placeInRoom,
  type Rect,
  rememberHuggedSize,
  roundTo,
  type SceneGraph,
  type Size,
} from '#design/scene';
import { crossSide, isLaidOutSideways, ownSizing } from '../boxes/sides';
import type { LayoutBox, Side } from '../engine/LayoutBox';
import { sizeTolerance } from '../imported/sizeTolerance';
import { isFree, isLaidOutByFile, trustsDerivedLayout } from '../imported/trustsDerivedLayout';
import { type LayOut, writeBox } from './writeBox';

/** Writes what was worked out for a frame and all rows and columns in it. `layOut` lays out a frame by itself. */
export function applyLayoutResults(graph: SceneGraph, box: LayoutBox, layOut: LayOut): void {
  const { node: frame, children } = box;
  const isTrusted = trustsDerivedLayout(graph, frame);
  writeOwnSize(graph, box, isTrusted, layOut);
  for (const child of children) {
    const { node } = child;
    const { width, height } = node;
    writeBox(graph, node, childRect(graph, frame, child, isTrusted), followedSize(node), layOut);
    forgetHuggedSize(node);
    if (node.layoutMode === 'NONE' || isLeftAsImported(graph, node, { width, height })) continue;
    if (child.isImported) layOut(node.id, { width: node.width, height: node.height });
    else if (node.layoutMode === 'GRID') layOut(node.id);
    else if (frame.layoutMode === 'GRID') layOutPinned(graph, node, layOut);
    else applyLayoutResults(graph, child, layOut);
  }
}

/** An imported instance keeps its file's layout, until its parent makes it larger or smaller. */
function isLeftAsImported(graph: SceneGraph, node: DesignNode, { width, height }: Size): boolean {
  if (!isLaidOutByFile(graph, node)) return false;
  return graph.isApplyingDerivedLayout || (node.width === width && node.height === height);
}

function writeOwnSize(graph: SceneGraph, { node: frame, result }: LayoutBox, isTrusted: boolean, layOut: LayOut): void {
  if (!result) return;
  if (frame.layoutMode === 'GRID') {
    const { width, height } = frame;
    if (!frame.gridTemplateRows.length) writeBox(graph, frame, { height: result.height }, { width, height }, layOut);
    return;
  }
  const huggedSides = (['width', 'height'] as const).filter((side) => ownSizing(frame, side) === 'HUG');
  if (!huggedSides.length) {
    forgetHuggedSize(frame);
    return;
  }
  const previous = followedSize(frame);
  const size: Partial<Record<Side, number>> = {};
  for (const side of huggedSides) {
    if (isTrusted && side === crossSide(frame) && hasImportedStretch(graph, frame, side)) continue;
    size[side] = (isTrusted ? frame.derivedLayout?.[side] : undefined) ?? result[side];
  }
  writeBox(graph, frame, size, previous, layOut);
  rememberHuggedSize(frame);
}

/** The size to which the children outside the flow have followed the frame. */
function followedSize(frame: DesignNode): Size {
  const hugged = getHuggedSize(frame);
  const sizeOf = (side: Side) => (hugged && ownSizing(frame, side) === 'HUG' ? hugged : frame)[side];
  return { width: sizeOf('width'), height: sizeOf('height') };
}

function hasImportedStretch(graph: SceneGraph, frame: DesignNode, side: Side): boolean {
  return (
    frame.source.format === 'fig' &&
    graph
      .getChildren(frame.id)
      .some(
        ({ layoutAlignSelf, derivedLayout }) => layoutAlignSelf === 'STRETCH' && derivedLayout?.[side] !== undefined,
      )
  );
}

/** What of the computed box a child takes; a file that is still right knows it better. */
export function childRect(
  graph: SceneGraph,
  frame: DesignNode,
  { node, result }: LayoutBox,
  isTrusted: boolean,
): Partial<Rect> {
  if (!result) return {};
  // What came from a file into a new frame has its place from there no more.
  const isImported = isTrusted && [frame, node].every(({ source }) => source.format === 'fig');
  if (isImported && (node.type === 'FRAME' || node.type === 'LINE')) return {};
  const derived = isTrusted ? node.derivedLayout : null;
  const place = node.type === 'INSTANCE' ? null : derived;
  const keepsPlace = isImported && Math.abs(node.rotation) > 0.001;
  if (frame.layoutMode !== 'GRID' && isLaidOutSideways(node)) {
    const size = { width: result.height, height: result.width };
    return { ...(!keepsPlace && placeInRoom({ ...node, ...size }, result)), ...size };
  }
  const sizeAlong = (side: Side) => (isFree(graph, frame) ? result[side] : childSize(node, result, derived, side));
  const [width, height] = [sizeAlong('width'), sizeAlong('height')];
  const corner = { x: place?.x ?? result.x, y: place?.y ?? result.y };
  return { ...(!keepsPlace && placeAt(node, corner, { width, height })), width, height };
}

/** Where a layer lies whose room has its corner there. A line turns about its start, and one that was drawn from right to left begins at the right. */
function placeAt(node: DesignNode, corner: Point, size: Size): Point {
  if (node.type !== 'LINE' || !isTurned(node)) return corner;
  const { x, y } = placeInRoom({ ...node, ...size }, corner);
  return { x: roundTo(x, 6), y: roundTo(y, 6) };
}

function childSize(node: DesignNode, result: Size, derived: DesignNode['derivedLayout'], side: Side): number {
  if (node.type !== 'TEXT' || node.source.format !== 'fig') return derived?.[side] ?? result[side];
  const isOlder = derived?.[side] !== undefined && Math.abs(node[side] - derived[side]) > sizeTolerance;
  return isOlder || !(result[side] > 0) ? node[side] : result[side];
}

/** Lays out a frame in a grid's cell with the size that the cell gives it. */
function layOutPinned(graph: SceneGraph, { id, ...frame }: DesignNode, layOut: LayOut): void {
  const hugged: NodeChanges = {
    ...(frame.primaryAxisSizing === 'HUG' && { primaryAxisSizing: 'HUG' }),
    ...(frame.counterAxisSizing === 'HUG' && { counterAxisSizing: 'HUG' }),
  };
  const sides = Object.keys(hugged);
  if (!sides.length) {
    layOut(id);
    return;
  }
  graph.updateNode(id, Object.fromEntries(sides.map((side) => [side, 'FIXED'])));
  try {
    layOut(id);
  } finally {
    graph.updateNode(id, hugged);
  }
}
