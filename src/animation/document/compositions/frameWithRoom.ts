import { type Box, boxAround } from '#basics';
import { effectsReach } from '../filters/layerEffectsToSvgFilter';
import { layerPoseAt } from '../keyframes/layerPoseAt';
import { trackEntries } from '../keyframes/trackEntries';
import { layerBounds } from '../outline/layerBounds';
import type { CompositionFrame, Layer } from '../project/AnimationProject';

/**
 * The frame of a composition, made larger by what its layers show beyond it at any moment, in whole pixels. No composition can be larger than 4096 each
 * way; where that isn't enough, each side gets at least half of the room.
 */
export function frameWithRoom({ width, height, fps }: CompositionFrame, layers: readonly Layer[]): Box {
  const frame = { minX: 0, minY: 0, maxX: width, maxY: height };
  const all = boxAround([
    frame,
    ...layers.flatMap((layer) => momentsOf(layer, fps).map((time) => drawnBox(layer, time))),
  ]);
  const [left, right] = roomBeside(width, -all.minX, all.maxX - width);
  const [top, bottom] = roomBeside(height, -all.minY, all.maxY - height);
  return { minX: -left, minY: -top, maxX: width + right, maxY: height + bottom };
}

const mostPixels = 4096;

function roomBeside(length: number, before: number, after: number): [before: number, after: number] {
  const room = Math.max(0, mostPixels - length);
  const given = (wanted: number, other: number) => Math.min(wanted, Math.max(Math.floor(room / 2), room - other));
  const [first, last] = [Math.ceil(before), Math.ceil(after)];
  return [given(first, last), given(last, first)];
}

/** The layer's keys, and frames between them: a turn or a curve can reach further there than at both keys. */
function momentsOf(layer: Layer, fps: number): number[] {
  const { inPoint, outPoint, effects } = layer;
  const keys = trackEntries(layer).flatMap(([, track]) => track.map(({ time }) => time));
  if (!keys.length && !effects?.length) return [inPoint];
  const step = Math.max(1 / fps, (outPoint - inPoint) / mostFrames);
  const frames = Array.from({ length: Math.ceil((outPoint - inPoint) / step) }, (_, k) => inPoint + k * step);
  return [...frames, ...keys.filter((time) => time >= inPoint && time <= outPoint)];
}

/** Long motions are looked at in steps of several frames. */
const mostFrames = 240;

function drawnBox(layer: Layer, time: number): Box {
  const pose = layerPoseAt(layer, time);
  const { minX, minY, maxX, maxY } = layerBounds(pose);
  const reach = effectsReach(layer.effects, time) * Math.max(Math.abs(pose.scaleX), Math.abs(pose.scaleY));
  return { minX: minX - reach, minY: minY - reach, maxX: maxX + reach, maxY: maxY + reach };
}
