/*
 * Works out which outlines or letter shapes a layer in an instance takes from the one that it
 * follows, once its other changes are known. Those changes are laid over a copy of the child, so
 * comparisons are made with the layer as it is about to be. Nothing is written here: the result is
 * merged into the same update, and an empty one leaves the child's geometry alone.
 */
import { isDeepEqual } from '#basics';
import { GLYPH_AFFECTING_KEYS } from '../document/fieldSets';
import { strokes } from '../fields/strokes';
import type { Point } from '../geometry/Point';
import type { VectorNetwork } from '../geometry/VectorNetwork';
import { agreesOn } from '../nodes/agreesOn';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { isDrawnByOutline } from '../nodes/isDrawnByOutline';
import { snapshotGeometry } from '../resizing/geometrySnapshot';
import { outlineAtSize } from '../resizing/outlineAtSize';

/** The outlines that a layer takes over together with `changes`, at its own size. */
export function syncedGeometry(source: DesignNode, child: DesignNode, changes: NodeChanges): NodeChanges {
  if (isDrawnByOutline(source)) return syncedOutline(source, child, changes);
  return source.type === 'TEXT' && source.textPathData ? syncedTextPath(source, child, changes) : {};
}

function syncedOutline(followed: DesignNode, child: DesignNode, changes: NodeChanges): NodeChanges {
  const merged = Object.assign({ ...child }, changes);
  // A ring of its own length keeps its outline.
  const source = agreesOn(['arcData', 'booleanOperation'], merged, followed) ? followed : child;
  // The child's size after the changes, so a width of its own shapes the outline, too.
  const { width, height } = merged;
  const { vectorNetwork, fillGeometry, strokeGeometry } = {
    ...snapshotGeometry(source),
    ...outlineAtSize(source, { width, height }),
  };
  // Where there is a network, it alone decides. Without one, the child must have none either, and
  // its fill outlines must be equal.
  const isSame = vectorNetwork
    ? isSameNetwork(vectorNetwork, child.vectorNetwork)
    : !child.vectorNetwork && isDeepEqual(fillGeometry, child.fillGeometry);
  if (isSame) return {};
  const hasSameStroke = agreesOn(Object.keys(strokes), merged, source);
  // The source's stroke outline fits only the same stroke settings. With others it is emptied
  // instead of taken over.
  return { vectorNetwork, fillGeometry, strokeGeometry: hasSameStroke ? strokeGeometry : [] };
}

/** Apart from what scaling there and back rounds. */
function isSameNetwork(a: VectorNetwork, b: VectorNetwork | null): boolean {
  if (!b || a.vertices.length !== b.vertices.length || a.segments.length !== b.segments.length) return false;
  return (
    a.vertices.every((vertex, k) => isSameAt(vertex, b.vertices[k])) &&
    a.segments.every((segment, k) => {
      const { start, end, tangentStart, tangentEnd } = b.segments[k];
      const isSameCurve = isSameAt(segment.tangentStart, tangentStart) && isSameAt(segment.tangentEnd, tangentEnd);
      return segment.start === start && segment.end === end && isSameCurve;
    }) &&
    isDeepEqual(a.regions, b.regions)
  );
}

function isSameAt<Place extends Point>(a: Place, b: Place): boolean {
  const isNear = Math.abs(a.x - b.x) <= 0.001 && Math.abs(a.y - b.y) <= 0.001;
  // Only the place has a tolerance: 10.0004 passes for 10, 10.002 doesn't. With x and y set to 0
  // on both sides, everything else has to be equal.
  return isNear && isDeepEqual({ ...a, x: 0, y: 0 }, { ...b, x: 0, y: 0 });
}

/** Letters on a path come with their path, as long as they are the same. */
function syncedTextPath(source: DesignNode, child: DesignNode, changes: NodeChanges): NodeChanges {
  const merged = Object.assign({ ...child }, changes);
  const isSame = agreesOn([...GLYPH_AFFECTING_KEYS, 'width', 'height'], merged, source);
  // Another text, font or size needs other glyphs, so the source's can't be used; if the child
  // already has the same ones, there is nothing to take.
  if (!isSame || agreesOn(['derivedTextGlyphs', 'textPathData', 'textPathBox'], child, source)) return {};
  const { derivedTextGlyphs, textPathData, textPathBox } = snapshotGeometry(source);
  return { derivedTextGlyphs, textPathData, textPathBox };
}
