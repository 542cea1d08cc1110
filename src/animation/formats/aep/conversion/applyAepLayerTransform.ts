import type { AnimatableProperty, Layer, Track } from '#animation/document';
import type { AepProperty } from '../project/AepProjectData';
import { findAepProperty } from './aepProperties';
import { type LayerScope, noteIssue } from './ConversionScope';
import { convertAepKeys } from './convertAepKeys';

type Point = readonly [x: number, y: number];

/** The layer with the place and the keys of the After Effects layer, whose origin lies at `origin` from the centre of this one. */
export function applyAepLayerTransform(layer: Layer, origin: Point, scope: LayerScope): Layer {
  const { width, height } = scope.composition;
  const unchangedAnchor: Point = scope.layer.type === 'shape' ? [0, 0] : [-origin[0], -origin[1]];
  const middle = [width / 2, height / 2];
  const wholePosition: TransformRow = { matchName: 'ADBE Position', targets: ['x', 'y'], fallback: middle };
  const rows: TransformRow[] = [
    ...(hasSplitPosition(scope.layer.properties) ? splitPosition : [wholePosition]),
    { matchName: 'ADBE Anchor Point', targets: ['anchorX', 'anchorY'], fallback: unchangedAnchor, offset: origin },
    { matchName: 'ADBE Scale', targets: ['scaleX', 'scaleY'], fallback: [100, 100], factor: 0.01 },
    { matchName: 'ADBE Rotate Z', targets: ['rotation'], fallback: [0] },
    { matchName: 'ADBE Rotation', targets: ['rotation'] },
    { matchName: 'ADBE Opacity', targets: ['opacity'], fallback: [100] },
  ];
  return rows.reduce((placed, row) => applyRow(placed, row, scope), layer);
}

/** The properties that can have keys. */
export const aepTransformNames: ReadonlySet<string> = new Set([
  'ADBE Position',
  'ADBE Position_0',
  'ADBE Position_1',
  'ADBE Position_2',
  'ADBE Anchor Point',
  'ADBE Scale',
  'ADBE Rotate Z',
  'ADBE Rotation',
  'ADBE Opacity',
]);

interface TransformRow {
  matchName: string;
  targets: AnimatableProperty[];
  /** What a file means that leaves the property out. Without it the layer stays as it is. */
  fallback?: readonly number[];
  /** Brings the value into the studio's unit. */
  factor?: number;
  offset?: Point;
}

const splitPosition: TransformRow[] = [
  { matchName: 'ADBE Position_0', targets: ['x'], fallback: [0] },
  { matchName: 'ADBE Position_1', targets: ['y'], fallback: [0] },
];

/** Files hold the position as a whole and by axis, and hide what doesn't count. */
function hasSplitPosition(properties: readonly AepProperty[]): boolean {
  const whole = findAepProperty(properties, 'ADBE Position');
  return splitPosition
    .map(({ matchName }) => findAepProperty(properties, matchName))
    .some((axis) => axis && !axis.hidden && (whole?.hidden || axis.keys.length > 0 || axis.value.some(Boolean)));
}

function applyRow(layer: Layer, row: TransformRow, scope: LayerScope): Layer {
  const { matchName, targets, fallback, factor = 1, offset = [0, 0] } = row;
  const property = findAepProperty(scope.layer.properties, matchName);
  const values = property ? baseValue(property) : fallback;
  if (!values) return layer;
  if (values.length < targets.length || !values.every(Number.isFinite)) {
    noteIssue(scope, 'property-value', { property: matchName });
    return layer;
  }
  const changed = { ...layer, tracks: { ...layer.tracks } };
  for (const [k, target] of targets.entries()) {
    const convert = (value: number) => value * factor + offset[k];
    changed[target] = convert(values[k]);
    if (!property?.keys.length) continue;
    const track: Track = convertAepKeys(property, k, scope).map((key) => ({ ...key, value: convert(key.value) }));
    if (track.length) changed.tracks[target] = track;
  }
  return changed;
}

function baseValue({ value, keys }: AepProperty): readonly number[] {
  return value.length ? value : (keys[0]?.value ?? []);
}
