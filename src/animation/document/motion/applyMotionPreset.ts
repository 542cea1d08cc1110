import { clamp } from '#basics';
import { storableValue } from '../file/fileLayerRanges';
import type { Keyframe } from '../keyframes/Keyframe';
import { restValue } from '../keyframes/restValue';
import type { Layer } from '../project/AnimationProject';
import type { MotionKey, MotionMeasure } from './motionCurves';
import { findMotionPreset, type MotionPreset } from './motionPresets';

export interface MotionOptions {
  /** 0 to 3; 1 when absent. */
  strength?: number;
  /** How often a motion is repeated, 1 to 8; 1 when absent. */
  cycles?: number;
  /** The longer side, in pixels, by which ways are measured; the layer's own when absent. */
  size?: number;
}

/**
 * The layer with the preset's keys over the time that it shows, in place of those that the preset's properties had.
 * `duration` is that of the composition that holds the layer. A layer that never shows is returned itself.
 */
export function applyMotionPreset(
  layer: Layer,
  presetId: string,
  duration: number,
  options: MotionOptions = {},
): Layer {
  const preset = findMotionPreset(presetId);
  if (!preset) throw new Error(`Unknown motion preset: ${presetId}`);
  if (!Number.isFinite(duration) || duration < 0)
    throw new Error('Motion presets require a finite, non-negative duration.');
  const start = clamp(finite(layer.inPoint, 0), 0, duration);
  const end = clamp(finite(layer.outPoint, duration), 0, duration);
  if (end <= start) return layer;
  const still = preset.properties.find((property) => !Number.isFinite(restValue(layer, property)));
  if (still) throw new Error(`Motion presets require a finite base ${still}.`);

  const measure = measureFor(layer, options);
  const tracks = { ...layer.tracks };
  for (const property of preset.properties) {
    const base = property === 'opacity' ? clamp(layer.opacity, 0, 100) : restValue(layer, property);
    const keys = preset.curves[property]?.({ ...measure, base }) ?? [];
    if (!keys.every((key) => Number.isFinite(key.value)))
      throw new Error('Motion preset exceeds finite numeric limits.');
    const idStart = `${layer.id.slice(0, 40)}_p_${preset.id}_${property}`;
    tracks[property] = placeKeys(keys, preset, measure.cycles, start, end).map((key, index) => ({
      id: `${idStart}_${index}`,
      ...key,
      value: storableValue(property, key.value),
    }));
  }
  return { ...layer, tracks };
}

function measureFor(layer: Layer, options: MotionOptions): Omit<MotionMeasure, 'base'> {
  const strength = clamp(finite(options.strength, 1), 0, 3);
  const cycles = Math.round(clamp(finite(options.cycles, 1), 1, 8));
  const width = Math.abs(finite(layer.width, 144) * finite(layer.scaleX, 1));
  const height = Math.abs(finite(layer.height, 144) * finite(layer.scaleY, 1));
  const size = finite(options.size, Math.max(width, height));
  return { strength, cycles, travel: clamp(0.35 * size, 16, 90) * strength };
}

/** The keys at their times. Where two meet, at the end of a cycle, the later one stays. */
function placeKeys(keys: MotionKey[], preset: MotionPreset, cycles: number, start: number, end: number) {
  const placed = new Map<number, Omit<Keyframe, 'id'>>();
  for (const { place, value, easing } of fitToSpan(keys, preset, cycles, end - start)) {
    const time = place === 1 ? end : start + place * (end - start);
    placed.set(time, { time, value, easing });
  }
  return [...placed.values()];
}

/** A motion is repeated over the whole span; an entrance takes the beginning and an exit the end of it. */
function fitToSpan(keys: MotionKey[], { id, category }: MotionPreset, cycles: number, span: number): MotionKey[] {
  if (category === 'motion') {
    const repeats = id === 'rotate' ? 1 : cycles;
    return Array.from({ length: repeats }, (_, cycle) =>
      keys.map((key) => ({ ...key, place: (cycle + key.place) / repeats })),
    ).flat();
  }
  const share = Math.min(0.8 / span, 0.4);
  if (category === 'entrance')
    return [
      ...keys.map((key) => ({ ...key, place: key.place * share })),
      { place: 1, value: keys[keys.length - 1].value, easing: 'ease-in-out' },
    ];
  return [
    { place: 0, value: keys[0].value, easing: 'hold' },
    ...keys.map((key) => ({ ...key, place: 1 - (1 - key.place) * share })),
  ];
}

function finite(value: number | undefined, fallback: number): number {
  return value !== undefined && Number.isFinite(value) ? value : fallback;
}
