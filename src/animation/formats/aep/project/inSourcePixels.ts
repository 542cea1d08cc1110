import type { AepPath, AepProperty } from './AepProjectData';
import { mapAepValues } from './mapAepValues';

interface Size {
  width: number;
  height: number;
}

/** A top-level property of a layer whose points, stored as shares of the layer's size, are given in pixels. */
export function inSourcePixels(property: AepProperty, size: Size): AepProperty {
  const { matchName } = property;
  if (matchName === 'ADBE Effect Parade')
    return mapChildren(property, (effect) => {
      const points = effectPoints.get(effect.matchName) ?? [];
      return mapChildren(effect, (parameter) =>
        points.some((number) => parameter.matchName === `${effect.matchName}-000${number}`)
          ? mapAepValues(
              parameter,
              (point) => point.map((share, k) => share * (k ? size.height : size.width)),
              (speed) => speed * size.height,
            )
          : parameter,
      );
    });
  const scaled = withScaledMasks(property, size);
  if (matchName !== 'ADBE Transform Group') return scaled;
  return mapChildren(scaled, (child) =>
    child.matchName === 'ADBE Anchor Point'
      ? mapAepValues(child, (point) => point.map((share, k) => share * ([size.width, size.height][k] ?? 1)))
      : child,
  );
}

/** Which parameters of an effect are points on the layer. */
export const effectPoints = new Map([
  ['ADBE Ramp', [1, 3]],
  ['ADBE 4ColorGradient', [1, 3, 5, 7]],
  ['ADBE Offset', [1]],
]);

function mapChildren(property: AepProperty, change: (child: AepProperty) => AepProperty): AepProperty {
  return { ...property, children: property.children.map(change) };
}

function withScaledMasks(property: AepProperty, size: Size): AepProperty {
  const { matchName, path, children } = property;
  const scaled = children.length ? mapChildren(property, (child) => withScaledMasks(child, size)) : property;
  return path && matchName === 'ADBE Mask Shape' ? { ...scaled, path: scaledPath(path, size) } : scaled;
}

function scaledPath({ closed, vertices }: AepPath, { width, height }: Size): AepPath {
  const scale = ({ x, y, inX, inY, outX, outY }: AepPath['vertices'][number]) => ({
    x: x * width,
    y: y * height,
    inX: inX * width,
    inY: inY * height,
    outX: outX * width,
    outY: outY * height,
  });
  return { closed, vertices: vertices.map(scale) };
}
