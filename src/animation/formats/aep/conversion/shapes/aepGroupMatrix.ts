import type { Affine } from '../../../lottie/gradients/affine';
import { identity, joinTransforms, scaling, translation } from '../../../svg/geometry/transforms';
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
  const radians = (name: string) => (aepPropertyNumber(children, `ADBE Vector ${name}`, 0) * Math.PI) / 180;
  const axis = radians('Skew Axis');
  const matrix = [
    translation(x, y),
    rotation(radians('Rotation')),
    ...[rotation(-axis), [1, 0, -Math.tan(radians('Skew')), 1, 0, 0], rotation(axis)],
    scaling(scaleX / 100, scaleY / 100),
    translation(-anchorX, -anchorY),
  ].reduce(joinTransforms);
  if (matrix.every(Number.isFinite)) return matrix;
  noteIssue(scope, 'invalid-vector-transform', { property: group.matchName });
  return identity;
}

function rotation(angle: number): Affine {
  return [Math.cos(angle), Math.sin(angle), -Math.sin(angle), Math.cos(angle), 0, 0];
}
