/*
 * Builds the matrix of a shape group from its transform properties, with defaults that change
 * nothing for those that are absent. A group without a transform, or one whose numbers don't give
 * a finite matrix, gets the identity; the latter is also reported.
 */
import { type Affine, identity, joinAffines, rotation, scaling, skewing, translation } from '#basics';
import type { AepProperty } from '../../project/AepProjectData';
import { aepPropertyNumber, aepPropertyValue, findAepProperty } from '../aepProperties';
import { type LayerScope, noteIssue } from '../ConversionScope';
import { checkAepAnimation } from '../checkAepAnimation';

/** Takes a group's contents into the space around the group. */
export function aepGroupMatrix(properties: readonly AepProperty[], scope: LayerScope): Affine {
  const group = findAepProperty(properties, 'ADBE Vector Transform Group');
  if (!group) return identity;
  const { children } = group;
  checkAepAnimation(children, scope);
  const [x, y] = aepPropertyValue(children, 'ADBE Vector Position', [0, 0]);
  const [anchorX, anchorY] = aepPropertyValue(children, 'ADBE Vector Anchor', [0, 0]);
  const [scaleX, scaleY] = aepPropertyValue(children, 'ADBE Vector Scale', [100, 100]);
  const degrees = (name: string) => aepPropertyNumber(children, `ADBE Vector ${name}`, 0);
  // The last matrix acts first: a point is moved by the anchor, scaled, skewed, turned and then
  // put in position. With anchor 10, scale 200 percent and position 100, an x of 15 becomes 5,
  // then 10, then 110. Another order would scale or turn around the wrong point.
  const matrix = [
    translation(x, y),
    rotation(degrees('Rotation')),
    skewing(degrees('Skew'), degrees('Skew Axis')),
    scaling(scaleX / 100, scaleY / 100),
    translation(-anchorX, -anchorY),
  ].reduce(joinAffines);
  if (matrix.every(Number.isFinite)) return matrix;
  noteIssue(scope, 'invalid-vector-transform', { property: group.matchName });
  return identity;
}
