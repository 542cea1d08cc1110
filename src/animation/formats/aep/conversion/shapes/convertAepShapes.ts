/*
 * Flattens the nested items of a shape layer into painted drawings in layer coordinates.
 * `drawGroup` and `drawItem` call each other down the tree, passing the joined matrix down and
 * handing back both the outlines met so far and the drawings made of them. Outlines go up even
 * when painted, because a paint further out may cover them again. They are compared as objects,
 * not by their points, so they have to be passed on uncopied for the search for unpainted outlines
 * and the joining of strokes to work.
 */
import { projectLimits } from '#animation/document';
import { type Affine, identity, joinAffines } from '#basics';
import { placePoint } from '#svg';
import { aepDetails } from '../../issues/afterEffectsReport';
import type { AepShapeItem } from '../../project/AepProjectData';
import { aepPropertyNumber } from '../aepProperties';
import { type LayerScope, noteIssue } from '../ConversionScope';
import { checkAepAnimation } from '../checkAepAnimation';
import type { AepDrawing, AepOutline } from './AepDrawing';
import { aepGroupMatrix } from './aepGroupMatrix';
import { fadeDrawings } from './fadeDrawings';
import { readAepPaint } from './readAepPaint';
import { shapeVertices } from './shapeVertices';

/** What a shape layer draws, from the bottom to the top. */
export function convertAepShapes(scope: LayerScope): AepDrawing[] {
  const { shapes } = scope.layer;
  const { outlines, drawings } = drawGroup(shapes, identity, scope);
  const painted = new Set(drawings.flatMap((drawing) => drawing.outlines));
  // What a part that can't be read would have drawn or painted isn't missing: that part is the reason.
  if (!hasUnreadPart(shapes)) {
    if (!outlines.length) noteIssue(scope, 'shape-content');
    if (outlines.some((outline) => !painted.has(outline))) noteIssue(scope, 'missing-paint');
  }
  // An outline counts once for each drawing that uses it: a contour of 4 points with its stroke
  // below its fill makes two drawings and 8 points.
  const pointCount = drawings
    .flatMap((drawing) => drawing.outlines)
    .reduce((sum, { points }) => sum + points.length, 0);
  if (pointCount <= projectLimits.pointsWithCompositions) return drawings;
  noteIssue(scope, 'shape-budget', { message: aepDetails.pathPoints });
  return [];
}

/**
 * Parts that are switched off don't count, nor does anything inside them, since they wouldn't have
 * drawn anything.
 */
function hasUnreadPart(items: readonly AepShapeItem[]): boolean {
  return items.some((item) => {
    const isUnread = item.type === 'unknown' || (item.type === 'path' && !item.path?.vertices.length);
    return item.enabled && (isUnread || hasUnreadPart(item.children));
  });
}

interface DrawnGroup {
  outlines: AepOutline[];
  drawings: AepDrawing[];
}

/** A paint covers, as one shape, everything that stands above it in its group, also in the groups there. */
function drawGroup(items: readonly AepShapeItem[], matrix: Affine, scope: LayerScope): DrawnGroup {
  const group: DrawnGroup = { outlines: [], drawings: [] };
  // Too large a group is reported and gives nothing, not even its first items.
  if (items.length > mostItems) {
    noteIssue(scope, 'shape-budget');
    return group;
  }
  const shown = items.filter(({ enabled }) => enabled);
  if (shown.length < items.length) noteIssue(scope, 'shape-hidden');
  const paints = ['fill', 'stroke'].map((type) => shown.filter((item) => item.type === type));
  if (paints.some(({ length }) => length > 1)) noteIssue(scope, 'multiple-paints');

  for (const item of shown) {
    if (item.type === 'fill' || item.type === 'stroke') {
      // Only the first fill and the first stroke of a group are used; any further ones have been
      // reported above.
      if (!paints.some(([first]) => first === item)) continue;
      const paint = readAepPaint(item, matrix, scope);
      // Items run from top to bottom, so each new drawing goes to the front, below the earlier
      // ones: a box, a fill and a stroke give the stroke first, then the fill. The outlines are
      // copied as a list because the group's own list keeps growing, and later shapes mustn't slip
      // under this paint.
      if (group.outlines.length) group.drawings.unshift({ outlines: [...group.outlines], paint });
    } else {
      const drawn = drawItem(item, matrix, scope);
      group.outlines.push(...drawn.outlines);
      // The inner drawings go in as one block, so their order among themselves stays as it is.
      group.drawings.unshift(...drawn.drawings);
    }
  }
  // Joined before the caller fades the group, so `fadeDrawings` gets a fill and its stroke as one
  // drawing where they can be one.
  return { ...group, drawings: joinStrokes(group.drawings) };
}

function drawItem(item: AepShapeItem, matrix: Affine, scope: LayerScope): DrawnGroup {
  const { type, name, matchName, properties, children } = item;
  if (type === 'group') {
    if (aepPropertyNumber(properties, 'ADBE Vector Blend Mode', 1) !== 1)
      noteIssue(scope, 'paint-mode', { property: matchName });
    // The outer matrix comes first, so that points pass through their own group's transform and
    // then through those around it.
    const drawn = drawGroup(children, joinAffines(matrix, aepGroupMatrix(properties, scope)), scope);
    const opacity = aepPropertyNumber(properties, 'ADBE Vector Group Opacity', 100);
    return { ...drawn, drawings: fadeDrawings(drawn.drawings, opacity, scope) };
  }
  const nothing = { outlines: [], drawings: [] };
  if (type === 'unknown') {
    noteIssue(scope, 'shape-operator', {
      property: matchName,
      message: aepDetails.shapeOperator(matchName || name),
    });
    return nothing;
  }
  checkAepAnimation(properties, scope);
  const path = shapeVertices(item, scope);
  if (!path) return nothing;
  const points = path.vertices.map((vertex) => placePoint(vertex, matrix));
  // The outline comes back without a drawing; it is a paint further down in this group or in one
  // around it that makes it visible.
  return { outlines: [{ name, points, closed: path.closed }], drawings: [] };
}

/** Layers draw their stroke above their fill, so the two become one where a stroke lies right above the fill of the same contours. */
function joinStrokes(drawings: readonly AepDrawing[]): AepDrawing[] {
  const joined: AepDrawing[] = [];
  for (const drawing of drawings) {
    const below = joined.at(-1);
    // The lower drawing must have only a fill, the upper only a stroke, and both must hold the
    // very same outlines in the same order. Contours that merely look alike stay apart.
    const isOneShape =
      below &&
      below.paint.stroke === 'none' &&
      drawing.paint.fill === 'none' &&
      below.outlines.length === drawing.outlines.length &&
      below.outlines.every((outline, k) => outline === drawing.outlines[k]);
    if (!isOneShape) joined.push(drawing);
    else {
      const { fill, fillRule } = below.paint;
      // Everything but the fill and its rule comes from the stroke's drawing. A new object takes
      // the place of the old one, so the drawings passed in stay unchanged.
      joined[joined.length - 1] = { ...drawing, paint: { ...drawing.paint, fill, fillRule } };
    }
  }
  return joined;
}

/** In one group of shapes. */
const mostItems = 200;
