import type { NodeGraph } from '../document/NodeGraph';
import { boundsOfPoints } from '../geometry/boxes';
import type { Point } from '../geometry/Point';
import { roundTo3 } from '../geometry/roundTo';
import type { VectorNetwork } from '../geometry/VectorNetwork';
import type { DesignNode } from '../nodes/DesignNode';
import type { Paint } from '../paints/Paint';
import { getIconRecord, getIconTint, type IconTint } from './iconMetadata';

/** Whether somebody changed the picture of an icon. Another size, place or colour is no change. */
export function isIconGlyphEdited(graph: NodeGraph, icon: DesignNode): boolean {
  const glyph = getIconRecord(icon)?.glyph;
  return glyph !== undefined && glyph !== iconFingerprint(graph, icon);
}

/** 8 hexadecimal digits that stand for the picture. Files keep them, so the same picture must always give the same. */
export function iconFingerprint(graph: NodeGraph, icon: DesignNode): string {
  const parts = graph.getChildren(icon.id).map((part) => {
    const tint = getIconTint(part);
    return {
      type: part.type,
      shape: part.vectorNetwork && shapeOf(part.vectorNetwork),
      fills: part.fills.map((paint) => paintOf(paint, 'fill', tint)),
      strokes: part.strokes.map((paint) => paintOf(paint, 'stroke', tint)),
      ends: [part.strokeCap, part.strokeJoin],
      rotation: roundTo3(part.rotation),
      opacity: roundTo3(part.opacity),
      visible: part.visible,
    };
  });
  return shortHash(JSON.stringify(parts));
}

/** The outline as if it filled a unit square. */
function shapeOf({ vertices, segments, regions }: VectorNetwork) {
  const points = vertices.map(asStored);
  const { minX, minY, maxX, maxY } = boundsOfPoints(points) ?? { minX: 0, minY: 0, maxX: 0, maxY: 0 };
  // Files keep what this gives, and a division would round some numbers otherwise.
  const [scaleX, scaleY] = [1 / (maxX - minX || 1), 1 / (maxY - minY || 1)];
  const scaled = ({ x, y }: Point) => [roundTo3(x * scaleX), roundTo3(y * scaleY)];
  return {
    vertices: points.map(({ x, y }, k) => [
      ...scaled({ x: x - minX, y: y - minY }),
      vertices[k].strokeCap ?? null,
      vertices[k].strokeJoin ?? null,
    ]),
    segments: segments.map(({ start, end, tangentStart, tangentEnd }) => [
      start,
      end,
      ...scaled(asStored(tangentStart)),
      ...scaled(asStored(tangentEnd)),
    ]),
    regions,
  };
}

/** As a file keeps it. */
function asStored({ x, y }: Point): Point {
  return { x: Math.fround(x), y: Math.fround(y) };
}

/** Without its weight, which grows with the icon, and without a colour that is the icon's. */
function paintOf(paint: Paint & { readonly weight?: number }, kind: IconTint, tint: readonly IconTint[]): unknown {
  const { weight: _weight, color, ...rest } = paint;
  return plain(tint.includes(kind) ? rest : { ...rest, color });
}

/** With sorted fields and without those that say nothing, so that it doesn't matter where the paint came from. */
function plain(value: unknown): unknown {
  if (typeof value === 'number') return roundTo3(Math.fround(value));
  if (Array.isArray(value)) return value.map(plain);
  if (typeof value !== 'object' || !value) return value;
  const said = Object.entries(value).filter(([field, each]) => !saysNothing(field, each));
  return Object.fromEntries(said.sort(([a], [b]) => (a < b ? -1 : 1)).map(([field, each]) => [field, plain(each)]));
}

function saysNothing(field: string, value: unknown): boolean {
  if (value === undefined || value === null) return true;
  return (Array.isArray(value) && !value.length) || (field === 'blendMode' && value === 'NORMAL');
}

/** FNV-1a over the text's 16-bit units. */
function shortHash(text: string): string {
  let hash = 2166136261;
  for (let k = 0; k < text.length; k++) hash = Math.imul(hash ^ text.charCodeAt(k), 16777619);
  return (hash >>> 0).toString(16).padStart(8, '0');
}
