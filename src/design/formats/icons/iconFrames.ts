import {
  boundPaintColors,
  type Color,
  type DesignNode,
  geometryAtSize,
  getIconRecord,
  getIconTint,
  type IconTint,
  iconFingerprint,
  matchesIconName,
  parseColor,
  type SceneGraph,
  scaleChildRect,
  setIconRecord,
  setIconTint,
  snapshotGeometry,
  solidPaint,
} from '#design/scene';
import { strokeEndsOf, svgStrokePaint } from '../svg/vectors/svgStrokes';
import type { IconData, IconVectorPath } from './IconData';

export interface IconFrameOptions {
  readonly size: number;
  readonly color: Color;
  /** Fields of the frame. */
  readonly overrides?: Partial<DesignNode>;
  /** Whether the frame remembers which icon it shows. */
  readonly identity?: boolean;
}

/** An icon as a frame with a vector for each of its paths. */
export function createIconFrame(
  graph: SceneGraph,
  parentId: string,
  icon: IconData,
  { size, color, overrides, identity = true }: IconFrameOptions,
): DesignNode {
  const frame = graph.createNode('FRAME', parentId, {
    name: icon.name,
    width: size,
    height: size,
    fills: [],
    ...overrides,
  });
  for (const path of icon.paths) createIconVector(graph, frame.id, path, size, color);
  if (identity) setIconIdentity(graph, frame.id, fullNameOf(icon));
  return frame;
}

/** One path of an icon. What it draws in the icon's colour follows that from then on. */
export function createIconVector(
  graph: SceneGraph,
  parentId: string,
  { vectorNetwork, fill, stroke, strokeWidth, strokeCap, strokeJoin }: IconVectorPath,
  size: number,
  color: Color,
): DesignNode {
  const tint: IconTint[] = [];
  const colorOf = (text: string, kind: IconTint) => {
    if (text.toLowerCase() !== 'currentcolor') return parseColor(text);
    tint.push(kind);
    return color;
  };
  const fills = fill === null ? [] : [solidPaint(colorOf(fill, 'fill'))];
  const line = stroke === null ? null : svgStrokePaint(colorOf(stroke, 'stroke'), strokeWidth, strokeCap, strokeJoin);
  return graph.createNode('VECTOR', parentId, {
    name: 'path',
    x: 0,
    y: 0,
    width: size,
    height: size,
    vectorNetwork,
    fills,
    horizontalConstraint: 'SCALE',
    verticalConstraint: 'SCALE',
    ...(line && { strokes: [line], ...strokeEndsOf(line) }),
    ...(tint.length && { pluginData: setIconTint({ pluginData: [] }, tint) }),
  });
}

/** Remembers which icon the frame shows, and what that looks like now. */
export function setIconIdentity(graph: SceneGraph, frameId: string, fullName: string): void {
  const frame = graph.getNode(frameId);
  if (!frame) return;
  const record = { name: fullName, glyph: iconFingerprint(graph, frame) };
  graph.updateNode(frameId, { pluginData: setIconRecord(frame, record) });
}

/** Makes an icon a frame like any other. */
export function clearIconIdentity(graph: SceneGraph, frameId: string): void {
  const frame = graph.getNode(frameId);
  if (!frame || !getIconRecord(frame)) return;
  graph.updateNode(frameId, { pluginData: setIconRecord(frame, null) });
  for (const child of graph.getChildren(frameId))
    if (getIconTint(child).length) graph.updateNode(child.id, { pluginData: setIconTint(child, []) });
}

/** The colour that the icon's parts share; null when all of them have their own. */
export function getIconColor(graph: SceneGraph, frame: DesignNode): Color | null {
  for (const child of graph.getChildren(frame.id)) {
    const tint = getIconTint(child);
    const { fills, strokes } = { ...child, ...boundPaintColors(graph, child) };
    const paint = (tint.includes('fill') && fills[0]) || (tint.includes('stroke') && strokes[0]);
    if (paint) return paint.color;
  }
  return null;
}

export function recolorIcon(graph: SceneGraph, frameId: string, color: Color): void {
  for (const child of graph.getChildren(frameId)) {
    const tint = getIconTint(child);
    if (!tint.length) continue;
    graph.updateNode(child.id, {
      ...(tint.includes('fill') && { fills: child.fills.map((fill) => ({ ...fill, color })) }),
      ...(tint.includes('stroke') && { strokes: child.strokes.map((stroke) => ({ ...stroke, color })) }),
    });
  }
}

/** Shows another icon in the frame, which keeps its size, its colour and a name that somebody gave it. */
export function replaceIconGlyph(graph: SceneGraph, frameId: string, icon: IconData, defaultColor: Color): void {
  const frame = graph.getNode(frameId);
  const record = frame && getIconRecord(frame);
  if (!record) return;
  const color = getIconColor(graph, frame) ?? defaultColor;
  for (const id of [...frame.childIds]) graph.deleteNode(id);
  if (matchesIconName(frame.name, record.name)) graph.updateNode(frameId, { name: icon.name });
  for (const path of icon.paths) createIconVector(graph, frameId, path, icon.width, color);
  fitIconChildren(graph, frameId, icon.width);
  setIconIdentity(graph, frameId, fullNameOf(icon));
}

/** Stretches parts that were drawn for a square of `size` over the frame. */
export function fitIconChildren(graph: SceneGraph, frameId: string, size: number): void {
  const frame = graph.getNode(frameId);
  if (!frame || (frame.width === size && frame.height === size)) return;
  for (const child of graph.getChildren(frameId)) {
    const box = scaleChildRect(child, { width: size, height: size }, frame);
    graph.updateNode(child.id, { ...box, ...geometryAtSize(child, snapshotGeometry(child), box) });
  }
}

function fullNameOf({ prefix, name }: IconData): string {
  return `${prefix}:${name}`;
}
