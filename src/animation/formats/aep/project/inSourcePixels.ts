/*
 * Scales points from shares to pixels, copying the properties it changes instead of writing to
 * them. The match name of the top-level property decides the way: effects are handled two levels
 * down, at their parameters, while masks are sought at any depth and the anchor point directly in
 * the transform group.
 */
import type { AepPath, AepProperty } from './AepProjectData';
import { mapAepValues } from './mapAepValues';

interface Size {
  width: number;
  height: number;
}

/**
 * A top-level property of a layer whose points, stored as shares of the size of what it shows, are given in pixels.
 * Where a layer shows no other item, the points of its effects are shares of its composition.
 */
export function inSourcePixels(property: AepProperty, size: Size | undefined, composition: Size): AepProperty {
  const { matchName } = property;
  if (matchName === 'ADBE Effect Parade')
    return mapChildren(property, (effect) =>
      mapChildren(effect, (parameter) => withScaledPoint(parameter, size ?? composition)),
    );
  // Effects have returned by now; everything else needs the size of a source, and stays in shares
  // without one.
  if (!size) return property;
  const scaled = withScaledMasks(property, size);
  if (matchName !== 'ADBE Transform Group') return scaled;
  // Only the first two components have a size to go with, so a third is multiplied by 1: at 1920
  // by 1080, a point of 0.5, 0.5, 0 becomes 960, 540, 0.
  return mapChildren(scaled, (child) =>
    child.matchName === 'ADBE Anchor Point'
      ? mapAepValues(child, (point) => point.map((share, k) => share * ([size.width, size.height][k] ?? 1)))
      : child,
  );
}

function mapChildren(property: AepProperty, change: (child: AepProperty) => AepProperty): AepProperty {
  return { ...property, children: property.children.map(change) };
}

function withScaledPoint(parameter: AepProperty, { width, height }: Size): AepProperty {
  if (!parameter.spatial && parameter.definition?.kind !== 'point') return parameter;
  // At 1920 by 1080, a point of 0.25, 0.5 becomes 480, 540. An ease has a single speed for the
  // whole point, which is scaled by the height: 2 becomes 2160.
  return mapAepValues(
    parameter,
    (point) => point.map((share, k) => share * (k ? height : width)),
    (speed) => speed * height,
  );
}

function withScaledMasks(property: AepProperty, size: Size): AepProperty {
  const { matchName, path, children } = property;
  const scaled = children.length ? mapChildren(property, (child) => withScaledMasks(child, size)) : property;
  return path && matchName === 'ADBE Mask Shape' ? { ...scaled, path: scaledPath(path, size) } : scaled;
}

/**
 * Tangents are relative to their vertex but stored as shares too, so they are scaled like the
 * vertex itself.
 */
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
