/*
 * Multiplies the lengths of an instance and of all layers below it by the instance's uniform
 * scale. The walk changes occurrences in place and gives each a scaled copy of its properties,
 * while the helpers for records build new objects and leave their input alone. Last, the root
 * takes back what its own record says. Scales multiply with what is there, so applying the same
 * one twice would enlarge the tree twice.
 */
import { ENGINE_PLUGIN_ID, LENGTH_FIELDS, NodeMetadataKeys, type Point } from '#design/scene';
import { figFieldRows } from '../fields/figFields';
import { pickFields } from '../records/recordFields';
import type * as Fig from '../schema/FigRecords';
import type { Occurrence } from './Occurrence';

const textFields = [
  'fontSize',
  'lineHeight',
  'letterSpacing',
  'textDecorationThickness',
  'textUnderlineOffset',
  'textData',
  'derivedTextData',
] as const;

/** Numbers that grow with a layer. */
const lengthFields = figFieldRows.flatMap(([field, { from }]) => (LENGTH_FIELDS.has(field) ? from : []));

/**
 * The fields that the root gets back from its own record after scaling. A field that scaledRecord
 * newly scales has to be named here too, or the instance's own value for it would be scaled
 * although it is final.
 */
const ownFields = [
  ...textFields,
  ...lengthFields,
  'dashPattern',
  'fillPaints',
  'effects',
  'layoutGrids',
  'minSize',
  'maxSize',
  'size',
  'transform',
  'pluginData',
] as const;

/** By how much an instance is shown larger than its component. */
export function uniformScaleOf({ symbolData }: Fig.NodeChange): number {
  // No factor means 1. Zero, negative and non-finite factors throw, since they would spoil every
  // length below.
  const scale = symbolData?.uniformScaleFactor ?? 1;
  if (!Number.isFinite(scale) || scale <= 0) throw new Error('Invalid instance uniform scale');
  return scale;
}

/** Scales an instance with all that it shows. What its own record says has that size already. */
export function applyUniformScale(root: Occurrence, record: Fig.NodeChange): void {
  const scale = uniformScaleOf(record);
  if (scale === 1) return;
  scaleOccurrence(root, scale);
  // This has to come after the walk. At a scale of 2, a root whose record says it is 200 wide has
  // become 400 and returns to 200, while its children keep their doubled lengths.
  root.properties = { ...root.properties, ...pickFields(record, ownFields) };
}

function scaleOccurrence(occurrence: Occurrence, scale: number): void {
  const { layoutScale = 1, variableBindingScales, derivedSize } = occurrence;
  // Scales of nested instances multiply: a layer scaled by 2 and then by 1.5 ends with a
  // layoutScale of 3.
  occurrence.layoutScale = layoutScale * scale;
  // Opacity and rotation are not lengths, so values bound to them keep their scale.
  occurrence.variableBindingScales = Object.fromEntries(
    Object.entries(variableBindingScales).map(([field, each]) => [
      field,
      field === 'opacity' || field === 'rotation' ? each : each * scale,
    ]),
  );
  if (derivedSize) occurrence.derivedSize = scaled(derivedSize, scale);
  occurrence.properties = scaledRecord(occurrence.properties, scale);
  for (const child of occurrence.children) scaleOccurrence(child, scale);
}

/** A record at another size. */
export function scaledRecord(record: Fig.NodeChange, scale: number): Fig.NodeChange {
  if (scale === 1) return record;
  const { size, transform, dashPattern, fillPaints, effects, layoutGrids, minSize, maxSize, pluginData } = record;
  // The strokeWeight set first amounts to a weight of 1 times the scale and is replaced when
  // scaledLengths brings one. Other absent fields stay absent. Of the transform only the offsets
  // m02 and m12 grow: the size already carries the scale, and scaling the other four numbers would
  // apply it twice.
  return {
    ...record,
    strokeWeight: scale, // of those that don't say it
    ...scaledLengths(record, scale),
    ...scaledText(record, scale),
    ...(dashPattern && { dashPattern: dashPattern.map((length) => length * scale) }),
    ...(fillPaints && { fillPaints: fillPaints.map((paint) => scaledPaint(paint, scale)) }),
    ...(effects && { effects: effects.map((effect) => scaledEffect(effect, scale)) }),
    ...(layoutGrids && { layoutGrids: layoutGrids.map((grid) => scaledLayoutGrid(grid, scale)) }),
    ...(minSize?.value && { minSize: { value: scaled(minSize.value, scale) } }),
    ...(maxSize?.value && { maxSize: { value: scaled(maxSize.value, scale) } }),
    ...(pluginData && { pluginData: pluginData.map((entry) => scaledMetadata(entry, scale)) }),
    ...(size && { size: scaled(size, scale) }),
    ...(transform && { transform: { ...transform, m02: transform.m02 * scale, m12: transform.m12 * scale } }),
  };
}

function scaledLengths(record: Fig.NodeChange, scale: number): Fig.NodeChange {
  // Fields that are missing or hold something other than a number are left out, so spreading the
  // result doesn't overwrite them.
  const lengths = lengthFields.flatMap((field) => {
    const length = record[field];
    return typeof length === 'number' ? [[field, length * scale]] : [];
  });
  return Object.fromEntries(lengths);
}

function scaledText(record: Fig.NodeChange, scale: number): Fig.NodeChange {
  const { fontSize, lineHeight, letterSpacing, textDecorationThickness, textUnderlineOffset } = record;
  const { textData, derivedTextData } = record;
  return {
    ...(fontSize !== undefined && { fontSize: fontSize * scale }),
    ...(lineHeight && { lineHeight: scaledNumber(lineHeight, scale) }),
    ...(letterSpacing && { letterSpacing: scaledNumber(letterSpacing, scale) }),
    ...(textDecorationThickness && { textDecorationThickness: scaledNumber(textDecorationThickness, scale) }),
    ...(textUnderlineOffset && { textUnderlineOffset: scaledNumber(textUnderlineOffset, scale) }),
    ...(textData && { textData: scaledTextData(textData, scale) }),
    ...(derivedTextData && { derivedTextData: { ...derivedTextData, ...scaledLayout(derivedTextData, scale) } }),
  };
}

/** Shares of the font's size grow with that. */
function scaledNumber(number: Fig.Number, scale: number): Fig.Number {
  // 24 pixels become 48 at a scale of 2. A line height of 1.5 times the font size gets there
  // unchanged, once the font has gone from 16 to 32.
  return number.units === 'PIXELS' ? { ...number, value: number.value * scale } : number;
}

function scaledTextData(textData: Fig.TextData, scale: number): Fig.TextData {
  // Styles go through scaledLengths and scaledText and not through scaledRecord, which would give
  // a strokeWeight to styles that have none.
  const { styleOverrideTable } = textData;
  return {
    ...textData,
    ...scaledLayout(textData, scale),
    ...(styleOverrideTable && {
      // Paragraphs have their distances there, too.
      styleOverrideTable: styleOverrideTable.map((style) => ({
        ...style,
        ...scaledLengths(style, scale),
        ...scaledText(style, scale),
      })),
    }),
  };
}

function scaledLayout(layout: Fig.DerivedTextData, scale: number): Fig.DerivedTextData {
  // Serves both textData and derivedTextData. It returns only the changed fields, so callers
  // spread them over the original.
  const { layoutSize, truncatedHeight, glyphs, baselines } = layout;
  return {
    ...(layoutSize && { layoutSize: scaled(layoutSize, scale) }),
    ...(truncatedHeight !== undefined && { truncatedHeight: truncatedHeight * scale }),
    ...(glyphs && {
      glyphs: glyphs.map((glyph) => ({
        ...glyph,
        ...(glyph.position && { position: scaled(glyph.position, scale) }),
        ...(glyph.fontSize !== undefined && { fontSize: glyph.fontSize * scale }),
      })),
    }),
    ...(baselines && { baselines: baselines.map((baseline) => scaledBaseline(baseline, scale)) }),
  };
}

function scaledBaseline(baseline: Fig.Baseline, scale: number): Fig.Baseline {
  // These fields and the position are scaled, and whatever else the baseline holds is copied as it
  // is.
  const lengths = (['width', 'lineHeight', 'lineAscent', 'lineY'] as const).flatMap((field) => {
    const length = baseline[field];
    return length === undefined ? [] : [[field, length * scale]];
  });
  const { position } = baseline;
  return { ...baseline, ...Object.fromEntries(lengths), ...(position && { position: scaled(position, scale) }) };
}

/** Patterns and noise grow with the layer that they fill. */
function scaledPaint(paint: Fig.Paint, scale: number): Fig.Paint {
  const { scale: own, spacing, patternSpacing, noiseSize } = paint;
  // A paint with none of these lengths is returned as the same object.
  if (own === undefined && spacing === undefined && !patternSpacing && !noiseSize) return paint;
  return {
    ...paint,
    ...(own !== undefined && { scale: own * scale }),
    ...(spacing !== undefined && { spacing: spacing * scale }),
    ...(patternSpacing && { patternSpacing: scaled(patternSpacing, scale) }),
    ...(noiseSize && { noiseSize: scaled(noiseSize, scale) }),
  };
}

function scaledEffect(effect: Fig.Effect, scale: number): Fig.Effect {
  const { offset, radius, spread } = effect;
  return {
    ...effect,
    ...(offset && { offset: scaled(offset, scale) }),
    ...(radius !== undefined && { radius: radius * scale }),
    ...(spread !== undefined && { spread: spread * scale }),
  };
}

function scaledLayoutGrid(grid: Fig.LayoutGrid, scale: number): Fig.LayoutGrid {
  const { offset, sectionSize, gutterSize } = grid;
  return {
    ...grid,
    ...(offset !== undefined && { offset: offset * scale }),
    ...(sectionSize !== undefined && { sectionSize: sectionSize * scale }),
    ...(gutterSize !== undefined && { gutterSize: gutterSize * scale }),
  };
}

/** Some lengths are among the plugin data, because files have no field for them. */
function scaledMetadata(entry: Fig.PluginData, scale: number): Fig.PluginData {
  const { gridLayout, strokeShapes } = NodeMetadataKeys;
  // Falsy for entries of other plugins or keys, which then go on to the test for a grid.
  const shapes =
    entry.pluginID === ENGINE_PLUGIN_ID && entry.key === strokeShapes.key && strokeShapes.decode(entry.value);
  if (shapes)
    return {
      ...entry,
      value: strokeShapes.encode(shapes.map((shape) => ({ ...shape, weight: shape.weight * scale }))),
    };
  const isGrid = entry.pluginID === ENGINE_PLUGIN_ID && entry.key === gridLayout.key;
  // Entries that aren't a grid, or decode to nothing, end up without `grid` and are returned
  // unchanged.
  const { grid, ...rest } = (isGrid && gridLayout.decode(entry.value)) || {};
  if (!grid) return entry;
  // Only FIXED tracks hold a length: 80 becomes 160 at a scale of 2, while tracks of other sizings
  // keep their value.
  const tracks = (list: typeof grid.columns) =>
    list.map((track) => (track.sizing === 'FIXED' ? { ...track, value: track.value * scale } : track));
  const { columnGap, rowGap } = grid;
  const scaledGrid = {
    columns: tracks(grid.columns),
    rows: tracks(grid.rows),
    columnGap: columnGap * scale,
    rowGap: rowGap * scale,
  };
  // What was decoded beside the grid is written back with it, so that it isn't lost.
  return { ...entry, value: gridLayout.encode({ ...rest, grid: scaledGrid }) };
}

export function scaled({ x, y }: Point, scale: number): Point {
  return { x: x * scale, y: y * scale };
}
