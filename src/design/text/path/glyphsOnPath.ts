import type { Rect, TextGlyph, TextPath } from '#design/scene';
import { projectOntoTextPath, type SampledTextPath, sampleTextPath, type TextPathPoint } from './SampledTextPath';

/** Where the letters of a text stand along its path. */
export interface GlyphAnchors {
  /** Where the first one is, as a share of the path. */
  readonly anchor: number;
  /** By letter: how far it lies from the first one, how far beside the path, and how it is turned against it. */
  readonly deltas: readonly number[];
  readonly offsets: readonly number[];
  readonly phases: readonly number[];
}

export function measureGlyphAnchors(glyphs: readonly TextGlyph[], textPath: TextPath, box: Rect): GlyphAnchors | null {
  const path = glyphs.length ? sampleTextPath(textPath, box) : null;
  if (!path) return null;
  const places = glyphs.map((glyph) => projectOntoTextPath(path, glyph));
  const [first] = places;
  const deltas = distancesFromFirst(path, places, textPath.forward);
  const step = stepsOf(deltas);
  return {
    anchor: first.s / path.length,
    deltas,
    offsets: places.map((place, k) => (glyphs[k].x - place.x) * -place.ty + (glyphs[k].y - place.y) * place.tx),
    phases: places.map((place, k) =>
      normalizeAngle((glyphs[k].rotation ?? 0) - angleBetween(place, path.at(place.s + step(k)), textPath.forward)),
    ),
  };
}

/** The same letters, at the same distances, on the path in another box. */
export function placeGlyphsOnPath(
  glyphs: readonly TextGlyph[],
  textPath: TextPath,
  { anchor, deltas, offsets, phases }: GlyphAnchors,
  box: Rect,
): TextGlyph[] | null {
  const path = glyphs.length === deltas.length ? sampleTextPath(textPath, box) : null;
  if (!path) return null;
  const step = stepsOf(deltas);
  return glyphs.map((glyph, k) => {
    const place = path.at(anchor * path.length + deltas[k]);
    const angle = angleBetween(place, path.at(place.s + step(k)), textPath.forward);
    return { ...glyph, ...beside(place, offsets[k]), rotation: normalizeAngle(angle + phases[k]) };
  });
}

/** A letter that has no place yet. */
export interface LooseGlyph extends Pick<TextGlyph, 'commandsBlob' | 'firstCharacter'> {
  readonly fontSize: number;
  /** In pixels. */
  readonly advance: number;
}

/** Sets letters one after another along the path, `offset` beside it. */
export function layoutGlyphRunOnPath(
  textPath: TextPath,
  box: Rect,
  anchor: number,
  offset: number,
  run: readonly LooseGlyph[],
): TextGlyph[] | null {
  const path = sampleTextPath(textPath, box);
  if (!path) return null;
  let s = anchor * path.length;
  return run.map(({ advance, ...glyph }) => {
    const place = path.at(s);
    s += textPath.forward === false ? -advance : advance;
    const rotation = normalizeAngle(angleBetween(place, path.at(s), textPath.forward));
    return { ...glyph, ...beside(place, offset), rotation };
  });
}

/** Added up from letter to letter, since they can go nearly all the way round. */
function distancesFromFirst(path: SampledTextPath, places: readonly TextPathPoint[], forward?: boolean): number[] {
  let distance = 0;
  return places.map(({ s }, k) => {
    if (k) distance += unwrapped(path, s - places[k - 1].s, forward);
    return distance;
  });
}

/** Past the end of a closed path, letters go on from its start. */
function unwrapped({ closed, length }: SampledTextPath, delta: number, forward = true): number {
  if (!closed) return delta;
  if (forward) return delta < -length / 2 ? delta + length : delta;
  return delta > length / 2 ? delta - length : delta;
}

/** How far it is from each letter to the next. */
function stepsOf(deltas: readonly number[]): (index: number) => number {
  return (index) => {
    if (index + 1 < deltas.length) return deltas[index + 1] - deltas[index];
    return index ? deltas[index] - deltas[index - 1] : 0;
  };
}

function beside({ x, y, tx, ty }: TextPathPoint, offset: number): { x: number; y: number } {
  return { x: x - ty * offset, y: y + tx * offset };
}

/** Letters turn the other way than angles on the screen. */
function angleBetween(from: TextPathPoint, to: TextPathPoint, forward = true): number {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  if (Math.hypot(dx, dy) > 0.000001) return -Math.atan2(dy, dx);
  return forward ? -Math.atan2(from.ty, from.tx) : -Math.atan2(-from.ty, -from.tx);
}

function normalizeAngle(angle: number): number {
  const rest = angle % (2 * Math.PI);
  if (rest > Math.PI) return rest - 2 * Math.PI;
  return rest < -Math.PI ? rest + 2 * Math.PI : rest;
}
