/*
 * Copies the nested records of paints, strokes, effects, text styles and outlines, so that a
 * change to a copy can't reach its source. A spread copies one level only, so each nested list or
 * record is spread again by name. Strokes, style runs and outlines build on the paint copies, so a
 * new nested field in a paint has to be handled in `clonePaint` alone.
 */
import type { GeometryPath } from '../geometry/GeometryPath';
import type { Effect } from '../paints/Effect';
import type { Paint } from '../paints/Paint';
import type { Stroke } from '../paints/Stroke';
import type { StyleRun } from '../text/StyleRun';
import type { TextGlyph } from '../text/TextGlyph';

/** Copies that share no list, record or byte with their source. */
export function clonePaint<Kind extends Paint>(paint: Kind): Kind {
  // Spreading an undefined part adds nothing, so a solid paint doesn't gain a `gradientStops` key
  // through copying.
  const { gradientStops, gradientTransform, imageTransform, patternSpacing, noiseSize } = paint;
  return {
    ...paint,
    color: { ...paint.color },
    ...(gradientStops && { gradientStops: gradientStops.map((stop) => ({ ...stop, color: { ...stop.color } })) }),
    ...(gradientTransform && { gradientTransform: { ...gradientTransform } }),
    ...(imageTransform && { imageTransform: { ...imageTransform } }),
    ...(patternSpacing && { patternSpacing: { ...patternSpacing } }),
    ...(noiseSize && { noiseSize: { ...noiseSize } }),
  };
}

export function clonePaints(paints: readonly Paint[]): Paint[] {
  return paints.map(clonePaint);
}

export function cloneStroke(stroke: Stroke): Stroke {
  // The paint copy takes the stroke's further fields along, but would leave the dash list shared.
  return { ...clonePaint(stroke), ...(stroke.dashPattern && { dashPattern: [...stroke.dashPattern] }) };
}

export function cloneStrokes(strokes: readonly Stroke[]): Stroke[] {
  return strokes.map(cloneStroke);
}

export function cloneEffects(effects: readonly Effect[]): Effect[] {
  return effects.map((effect) => ({ ...effect, color: { ...effect.color }, offset: { ...effect.offset } }));
}

export function cloneStyleRuns(runs: readonly StyleRun[]): StyleRun[] {
  // The style is a record inside the run, so it is rebuilt as well as the run.
  return runs.map((run) => {
    const { fills, textDecorationFills, fontVariations, fontFeatures, hyperlink, boundVariables } = run.style;
    return {
      ...run,
      style: {
        ...run.style,
        ...(fills && { fills: clonePaints(fills) }),
        ...(textDecorationFills && { textDecorationFills: clonePaints(textDecorationFills) }),
        ...(fontVariations && { fontVariations: cloneEach(fontVariations) }),
        ...(fontFeatures && { fontFeatures: cloneEach(fontFeatures) }),
        ...(hyperlink && { hyperlink: { ...hyperlink } }),
        ...(boundVariables && { boundVariables: { ...boundVariables } }),
      },
    };
  });
}

export function cloneGeometry(paths: readonly GeometryPath[]): GeometryPath[] {
  // A new Uint8Array made from another copies its bytes, where a spread would keep the same array.
  return paths.map((path) => ({
    ...path,
    commandsBlob: new Uint8Array(path.commandsBlob),
    ...(path.fills && { fills: clonePaints(path.fills) }),
  }));
}

/**
 * Null stays null, while an empty list becomes a new empty list.
 */
export function cloneTextGlyphs(glyphs: readonly TextGlyph[] | null): TextGlyph[] | null {
  return glyphs ? glyphs.map((glyph) => ({ ...glyph, commandsBlob: new Uint8Array(glyph.commandsBlob) })) : null;
}

/** For lists of records that hold nothing but plain values. */
export function cloneEach<Item extends object>(items: readonly Item[]): Item[] {
  // One level deep: a list or record inside an item would stay shared.
  return items.map((item) => ({ ...item }));
}

/** The same for one such record. */
export function cloneRecord<Value extends object>(value: Value): Value {
  return { ...value };
}
