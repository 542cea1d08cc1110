import { numberText } from '../drawing/markup';
import type { Layer } from '../project/AnimationProject';
import type { BezierContour, Vector } from './BezierContour';
import { layerContours } from './layerOutline';

/** The SVG path data of everything that the layer outlines. */
export function layerPathData(pose: Layer): string {
  return layerContours(pose).map(contourToPathData).join('');
}

/** One contour as SVG path data. Straight edges are written as curves too, so that two shapes of an animation always match. */
export function contourToPathData({ v, i, o, c }: BezierContour): string {
  if (!v.length) return '';
  let path = `M${pointText(v[0])}`;
  const segments = c ? v.length : v.length - 1;
  for (let from = 0; from < segments; from++) {
    const to = (from + 1) % v.length;
    path += `C${pointText(sum(v[from], o[from]))} ${pointText(sum(v[to], i[to]))} ${pointText(v[to])}`;
  }
  return c ? `${path}Z` : path;
}

function pointText([x, y]: Vector): string {
  return `${roundedText(x)} ${roundedText(y)}`;
}

function roundedText(value: number): string {
  return numberText(Number(value.toFixed(5)));
}

function sum([ax, ay]: Vector, [bx, by]: Vector): Vector {
  return [ax + bx, ay + by];
}
