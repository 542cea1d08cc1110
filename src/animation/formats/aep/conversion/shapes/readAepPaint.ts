/*
 * Turns a fill or a stroke item into one paint record. The fields read for the item's type are
 * laid over defaults that draw nothing, so a fill leaves the stroke at 'none' and a stroke leaves
 * the fill. What the paint can't express is noted on the scope, and reading goes on with the
 * nearest value it has.
 */
import type { Affine } from '#basics';
import type { AepShapeItem } from '../../project/AepProjectData';
import { aepPropertyNumber, aepPropertyValue, flattenAepProperties, isNearZero } from '../aepProperties';
import { type LayerScope, noteIssue } from '../ConversionScope';
import { checkAepAnimation } from '../checkAepAnimation';
import type { AepPaint } from './AepDrawing';
import { aepColorToHex } from './aepColorToHex';

/** The paint of a fill or a stroke item whose group lies in the layer by `matrix`. */
export function readAepPaint(item: AepShapeItem, matrix: Affine, scope: LayerScope): AepPaint {
  const { type, matchName, properties } = item;
  checkAepAnimation(properties, scope);
  // For both modes 1 is the only value that passes, and an absent one reads as 1. The two share a
  // single issue, even when both differ.
  const modes = ['ADBE Vector Blend Mode', 'ADBE Vector Composite Order'];
  if (modes.some((mode) => aepPropertyNumber(properties, mode, 1) !== 1))
    noteIssue(scope, 'paint-mode', { property: matchName });
  return { ...noPaint, ...(type === 'fill' ? readFill(item, scope) : readStroke(item, matrix, scope)) };
}

/**
 * Spread first in the result, so the fields of the reader that ran win over these.
 */
const noPaint: AepPaint = {
  fill: 'none',
  stroke: 'none',
  strokeWidth: 0,
  fillRule: 'nonzero',
  strokeLinecap: 'butt',
  strokeLinejoin: 'miter',
  strokeMiterlimit: 4,
};

function readFill({ properties, matchName }: AepShapeItem, scope: LayerScope): Partial<AepPaint> {
  const rule = aepPropertyNumber(properties, 'ADBE Vector Fill Rule', 1);
  // Any other rule is reported and then filled as 'nonzero'.
  if (rule !== 1 && rule !== 2) noteIssue(scope, 'fill-rule', { property: matchName });
  const color = aepPropertyValue(properties, 'ADBE Vector Fill Color', [1, 0, 0, 1]);
  const opacity = aepPropertyNumber(properties, 'ADBE Vector Fill Opacity', 100);
  return {
    fill: aepColorToHex(color, opacity, scope, 'ADBE Vector Fill Color'),
    fillRule: rule === 2 ? 'evenodd' : 'nonzero',
  };
}

function readStroke({ properties, matchName }: AepShapeItem, matrix: Affine, scope: LayerScope): Partial<AepPaint> {
  const number = (name: string, fallback: number) =>
    aepPropertyNumber(properties, `ADBE Vector Stroke ${name}`, fallback);
  // An entry counts only if it holds a value, keys or children, so empty placeholders raise no
  // issue.
  if (
    flattenAepProperties(properties).some(
      ({ matchName: name, value, keys, children }) =>
        /Dash|Taper|Wave/.test(name) && (value.length || keys.length || children.length),
    )
  )
    noteIssue(scope, 'stroke-style', { property: matchName });

  const [a, b, c, d] = matrix;
  // One width fits the transformed stroke only if both axes stay equally long and perpendicular.
  // With 2, 0, 0, 2 the scale is 2 and a width of 3 becomes 6. With 2, 0, 0, 1 the issue is noted
  // and the first axis still gives the scale.
  const scale = Math.hypot(a, b);
  if (!isNearZero(scale - Math.hypot(c, d)) || !isNearZero(a * c + b * d))
    noteIssue(scope, 'nonuniform-stroke', { property: matchName });
  const color = aepPropertyValue(properties, 'ADBE Vector Stroke Color', [1, 1, 1, 1]);
  return {
    stroke: aepColorToHex(color, number('Opacity', 100), scope, 'ADBE Vector Stroke Color'),
    strokeWidth: number('Width', 2) * scale,
    strokeLinecap: lineCaps[number('Line Cap', 1)] ?? 'butt',
    strokeLinejoin: lineJoins[number('Line Join', 1)] ?? 'miter',
    strokeMiterlimit: number('Miter Limit', 4),
  };
}

const lineCaps: Record<number, AepPaint['strokeLinecap']> = { 1: 'butt', 2: 'round', 3: 'square' };
const lineJoins: Record<number, AepPaint['strokeLinejoin']> = { 1: 'miter', 2: 'round', 3: 'bevel' };
