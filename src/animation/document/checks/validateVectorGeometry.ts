import { isNumberWithin, isRecord } from '#basics';
import type { Layer } from '../project/AnimationProject';
import { countLayerPoints } from '../project/projectLayers';
import { layerLimits, projectLimits } from './projectLimits';
import { validateStrokeStyle } from './validateStrokeStyle';

/** Checks everything that a layer draws, except for the vertices of its first contour, whose range depends on who reads it. */
export function validateVectorGeometry(layer: Layer): void {
  validateStrokeStyle(layer);
  const { fillRule, subpaths, clips } = layer;
  if (fillRule !== undefined && !fillRules.has(fillRule)) throw new Error('Invalid vector fill rule.');
  if (subpaths !== undefined) {
    if (layer.kind !== 'path' || layer.compositionId) throw new Error('Only paths can have additional contours.');
    checkContours(subpaths);
  }
  if (clips !== undefined) checkClips(clips);
  if (!Array.isArray(layer.points)) throw new Error('Invalid vector contour.');
  if (countLayerPoints(layer) > projectLimits.points) throw new Error('Vector layer exceeds 20,000 points.');
}

const fillRules = new Set<unknown>(['nonzero', 'evenodd']);

function isListUpTo(length: number, value: unknown): value is unknown[] {
  return Array.isArray(value) && value.length <= length;
}

function checkClips(clips: unknown): void {
  if (!isListUpTo(layerLimits.clips, clips)) throw new Error('Vector shape exceeds the clip limit.');
  for (const clip of clips) {
    const hasSize = isRecord(clip) && isNumberWithin(clip.width, 0, 32_768) && isNumberWithin(clip.height, 0, 32_768);
    if (!hasSize || !isListUpTo(layerLimits.contours, clip.shapes)) throw new Error('Invalid vector clip.');
    for (const shape of clip.shapes) {
      if (!isRecord(shape) || !fillRules.has(shape.fillRule)) throw new Error('Invalid clip fill rule.');
      checkContours(shape.contours);
    }
  }
}

function checkContours(contours: unknown): void {
  if (!isListUpTo(layerLimits.contours, contours)) throw new Error('Vector shape exceeds the contour limit.');
  for (const contour of contours) {
    if (!isRecord(contour) || typeof contour.closed !== 'boolean') throw new Error('Invalid vector contour.');
    if (!passedContours.has(contour)) checkPoints(contour.points);
    passedContours.add(contour);
  }
}

/** Contours never change in place, so their vertices have to pass only once. */
const passedContours = new WeakSet<object>();

function checkPoints(points: unknown): void {
  if (!isListUpTo(projectLimits.points, points)) throw new Error('Vector path exceeds the point limit.');
  for (const point of points) {
    if (!isRecord(point) || !hasValidPosition(point)) throw new Error('Invalid vector point.');
    if (!hasValidHandles(point)) throw new Error('Invalid vector handle.');
  }
}

/** Whether a vertex lies within reach. */
export function hasValidPosition({ x, y }: Record<string, unknown>): boolean {
  return isCoordinate(x) && isCoordinate(y);
}

/** Whether those tangents that a vertex has end within reach. */
export function hasValidHandles({ inX, inY, outX, outY }: Record<string, unknown>): boolean {
  return [inX, inY, outX, outY].every((handle) => handle === undefined || isCoordinate(handle));
}

function isCoordinate(value: unknown): boolean {
  return isNumberWithin(value, -100_000, 100_000);
}
