/*
 * Reads the curve under a text, then fits the node to letters that stick out of the curve's box.
 * `readTextPath` gives the path or null, and `applyTextPath` takes that result together with a
 * node whose geometry and glyphs are already there. What it returns are fields to lay over the
 * node, or undefined without a path.
 */
import {
  type Bounds,
  type DesignNode,
  geometryBounds,
  NodeMetadataKeys,
  rectToBounds,
  scaleGeometry,
  type TextPath,
  unionBoundsPair,
} from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import { readRecordMetadata } from '../readRecordMetadata';
import { decodeVectorNetworkBlob } from '../readVectorNetwork';

/** The curve that a text stands on; null when it stands on none, or on one that can't be read. */
export function readTextPath(
  { type, vectorData, textPathStart }: Fig.NodeChange,
  blobs: readonly Uint8Array[],
): TextPath | null {
  // The index -1 finds no blob, so a record without a network ends in null below.
  const { vectorNetworkBlob = -1, normalizedSize, styleOverrideTable } = vectorData ?? {};
  const bytes = blobs[vectorNetworkBlob];
  // Written with a negation so that NaN is turned down along with zero and negative sizes.
  if (type !== 'TEXT_PATH' || !bytes || !normalizedSize || !(normalizedSize.x > 0 && normalizedSize.y > 0)) return null;
  try {
    const network = decodeVectorNetworkBlob(bytes, styleOverrideTable);
    const { tValue = 0, forward = true } = textPathStart ?? {};
    return { network, normalizedSize: { x: normalizedSize.x, y: normalizedSize.y }, tValue, forward };
  } catch {
    return null; // the text stays, on straight lines
  }
}

type PathText = Pick<
  DesignNode,
  'x' | 'y' | 'width' | 'height' | 'fillGeometry' | 'strokeGeometry' | 'derivedTextGlyphs'
>;

/** Letters pass the box of their curve, so the node grows around them and remembers where that box lies. */
export function applyTextPath(node: PathText, textPathData: TextPath | null, record: Fig.NodeChange) {
  if (!textPathData) return undefined;
  const { width, height } = node;
  // Bounds are in the node's own coordinates, where its box runs from 0 to `width` and `height`.
  const { minX, minY, maxX, maxY } = drawnBounds(node);
  const left = overflow(-minX);
  const top = overflow(-minY);
  const right = overflow(maxX - width);
  const bottom = overflow(maxY - height);
  const box = { x: left, y: top, width, height };
  // A box from the metadata keeps its size and place and only moves along with the new origin.
  const remembered = readRecordMetadata(record, NodeMetadataKeys.textPathBox);
  // The origin goes back by `left` and `top` while the contents go forward by the same, so nothing
  // drawn moves. When both are 0 the contents need no change and their keys are left out.
  return {
    textPathData,
    textPathBox: remembered ? { ...remembered, x: remembered.x + left, y: remembered.y + top } : box,
    x: node.x - left,
    y: node.y - top,
    width: width + left + right,
    height: height + top + bottom,
    ...((left > 0 || top > 0) && {
      fillGeometry: scaleGeometry(node.fillGeometry, 1, 0, 0, 1, left, top),
      strokeGeometry: scaleGeometry(node.strokeGeometry, 1, 0, 0, 1, left, top),
      derivedTextGlyphs: (node.derivedTextGlyphs ?? []).map((glyph) => ({
        ...glyph,
        x: glyph.x + left,
        y: glyph.y + top,
      })),
    }),
  };
}

/**
 * One pixel to spare, but only where something sticks out: 5 becomes 6, while 0 and less become 0,
 * so the node never shrinks.
 */
function overflow(distance: number): number {
  return distance > 0 ? distance + 1 : 0;
}

/**
 * Letters are estimated from their size rather than measured: size 10 at (20, 5) counts as 17.5 to
 * 30 across and -5 to 8.5 down.
 */
function drawnBounds({ width, height, fillGeometry, strokeGeometry, derivedTextGlyphs }: PathText): Bounds {
  // The node's box stands in only when the geometry has no bounds.
  const box = geometryBounds([...fillGeometry, ...strokeGeometry]) ?? { x: 0, y: 0, width, height };
  return (derivedTextGlyphs ?? []).reduce((bounds: Bounds, { x, y, fontSize = 0 }) => {
    const letter = {
      minX: x - 0.25 * fontSize,
      minY: y - fontSize,
      maxX: x + fontSize,
      maxY: y + 0.35 * fontSize,
    };
    return unionBoundsPair(bounds, letter) ?? bounds;
  }, rectToBounds(box));
}
