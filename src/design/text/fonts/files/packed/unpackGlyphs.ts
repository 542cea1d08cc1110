/*
 * Rebuilds `glyf` and `loca` from WOFF2's packed form. Each of the seven streams gets a reader of
 * its own, and all move forward together, glyph by glyph. A glyph must therefore take exactly its
 * own numbers from every stream, or all later ones come out wrong. Finished glyphs pile up in one
 * byte list, whose length before each of them is that glyph's place.
 */
import { ByteReader } from './ByteReader';

/** The outlines of a font and where each begins, in four bytes. Packed, each kind of number has a stretch of its own. */
export function unpackGlyphs(packed: Uint8Array): readonly [tag: string, table: Uint8Array][] {
  const head = new ByteReader(packed, 2);
  const hasOverlaps = (head.uint16() & 1) === 1;
  const count = head.uint16();
  // Passes over the format of the places, since they are written in four bytes here whatever it
  // says.
  head.at += 2;
  // The lengths stand together in front of the first stream, so all are read before `head` starts
  // cutting the streams in the same order.
  const lengths = Array.from({ length: 7 }, () => head.uint32());
  const [contours, points, flags, coordinates, composites, boxes, programs] = lengths.map(
    (length) => new ByteReader(head.bytes(length)),
  );
  // One bit per glyph, rounded up to whole 32-bit words: 33 glyphs take 8 bytes. The boxes
  // themselves follow in the same stream.
  const boxMarks = boxes.bytes(4 * Math.ceil(count / 32));
  // These marks lie behind the seven streams, where `head` now stands. Without them, zeros of at
  // least the needed length stand for "no overlap".
  const overlapMarks = hasOverlaps ? head.bytes(Math.ceil(count / 8)) : new Uint8Array(boxMarks.length);

  const glyphs = new ByteWriter();
  const places = new ByteWriter();
  // Runs once more than there are glyphs, because `loca` also holds the end of the last one. A
  // glyph without contours writes nothing, so its place equals the next.
  for (let glyph = 0; glyph <= count; glyph++) {
    places.uint32(glyphs.bytes.length);
    if (glyph === count) break;
    const contourCount = contours.uint16();
    const box = isMarked(boxMarks, glyph) ? boxes.bytes(8) : null;
    if (contourCount === compositeCount) {
      const { parts, hasProgram } = readComposite(composites);
      glyphs.uint16(contourCount);
      glyphs.all(box ?? new Uint8Array(8));
      glyphs.all(parts);
      if (hasProgram) writeProgram(glyphs, programs.bytes(coordinates.short()));
    } else if (contourCount) {
      // Starting at -1 turns counts into last indices: contours of 4 and 3 points end at 3 and 6,
      // which makes 7 points.
      let end = -1;
      const ends = Array.from({ length: contourCount }, () => (end += points.short()));
      const outline = Array.from({ length: end + 1 }, () => readPoint(flags.uint8(), coordinates));
      glyphs.uint16(contourCount);
      if (box) glyphs.all(box);
      else for (const side of boxOf(outline)) glyphs.uint16(side);
      for (const last of ends) glyphs.uint16(last);
      // The program's length follows the glyph's coordinates in the same stream, so it can be read
      // only after all points.
      writeProgram(glyphs, programs.bytes(coordinates.short()));
      writeOutline(glyphs, outline, isMarked(overlapMarks, glyph));
    }
    while (glyphs.bytes.length % 4) glyphs.bytes.push(0);
  }
  return [
    ['glyf', Uint8Array.from(glyphs.bytes)],
    ['loca', Uint8Array.from(places.bytes)],
  ];
}

/** In place of their number, for letters that are made of others. */
const compositeCount = 0xffff;

class ByteWriter {
  readonly bytes: number[] = [];

  uint16(value: number): void {
    // The masks also give negative numbers their two's complement form: -2 becomes 0xFF 0xFE.
    this.bytes.push((value >> 8) & 255, value & 255);
  }

  uint32(value: number): void {
    this.uint16(value >>> 16);
    this.uint16(value);
  }

  all(bytes: Uint8Array): void {
    for (const byte of bytes) this.bytes.push(byte);
  }
}

function isMarked(marks: Uint8Array, glyph: number): boolean {
  // The highest bit comes first: glyph 10 is bit 5 of byte 1.
  return ((marks[glyph >> 3] >> (7 - (glyph & 7))) & 1) === 1;
}

function writeProgram(glyphs: ByteWriter, program: Uint8Array): void {
  glyphs.uint16(program.length);
  glyphs.all(program);
}

function readComposite(composites: ByteReader): { readonly parts: Uint8Array; readonly hasProgram: boolean } {
  // The parts are walked once to find where they end, then the reader goes back and takes them
  // whole, as they need no change.
  const start = composites.at;
  let hasProgram = false;
  for (let hasMore = true; hasMore; ) {
    const flags = composites.uint16();
    // Its letter, where it lies, and how it is scaled.
    composites.at += 2 + (flags & 1 ? 4 : 2) + (flags & 8 ? 2 : flags & 64 ? 4 : flags & 128 ? 8 : 0);
    hasProgram ||= (flags & 256) !== 0;
    hasMore = (flags & 32) !== 0;
  }
  const length = composites.at - start;
  composites.at = start;
  return { parts: composites.bytes(length), hasProgram };
}

/** A point, in relation to the one before it. */
interface Step {
  readonly x: number;
  readonly y: number;
  readonly isOnCurve: boolean;
}

/** The flag says how many bytes both ways have, which signs, and what is to be added. */
function readPoint(flag: number, coordinates: ByteReader): Step {
  // The low seven bits pick one of the ranges below; the eighth marks a point off the curve.
  const way = flag & 127;
  const next = () => coordinates.uint8();
  const signed = (bits: number, size: number) => (bits & 1 ? size : -size);
  const step = (x: number, y: number): Step => ({
    x: signed(way, x),
    y: signed(way >> 1, y),
    isOnCurve: flag < 128,
  });
  // Only vertical: 5 followed by a byte of 10 gives y = 512 + 10 = 522. The next range does the
  // same for x.
  if (way < 10) return { ...step(0, 0), x: 0, y: signed(way, ((way & 14) << 7) + next()) };
  if (way < 20) return { ...step(0, 0), x: signed(way, (((way - 10) & 14) << 7) + next()), y: 0 };
  if (way < 84) {
    const more = way - 20;
    const both = next();
    // One byte serves both ways: 63 followed by 0x25 gives x = 1 + 32 + 2 = 35 and y = 1 + 32 + 5
    // = 38.
    return step(1 + (more & 48) + (both >> 4), 1 + ((more & 12) << 2) + (both & 15));
  }
  if (way < 120) {
    const more = way - 84;
    return step(1 + (Math.floor(more / 12) << 8) + next(), 1 + (((more % 12) >> 2) << 8) + next());
  }
  if (way < 124) {
    // Three bytes hold two 12-bit sizes: 0x12 0x34 0x56 are 0x123 and 0x456.
    const [first, both, last] = [next(), next(), next()];
    return step((first << 4) + (both >> 4), ((both & 15) << 8) + last);
  }
  return step((next() << 8) + next(), (next() << 8) + next());
}

function boxOf(outline: readonly Step[]): [left: number, bottom: number, right: number, top: number] {
  // Steps are relative, so they are summed up from zero to get the positions that the box needs.
  let [x, y] = [0, 0];
  const box: [number, number, number, number] = [
    Number.POSITIVE_INFINITY,
    Number.POSITIVE_INFINITY,
    Number.NEGATIVE_INFINITY,
    Number.NEGATIVE_INFINITY,
  ];
  for (const step of outline) {
    x += step.x;
    y += step.y;
    box[0] = Math.min(box[0], x);
    box[1] = Math.min(box[1], y);
    box[2] = Math.max(box[2], x);
    box[3] = Math.max(box[3], y);
  }
  return box;
}

function writeOutline(glyphs: ByteWriter, outline: readonly Step[], hasOverlaps: boolean): void {
  // Short ways have one byte and their sign in the flag; none at all is the same flag without a byte.
  const flagOf = (way: number, short: number, same: number) =>
    way === 0 ? same : Math.abs(way) < 256 ? short + (way > 0 ? same : 0) : 0;
  for (const [index, { x, y, isOnCurve }] of outline.entries()) {
    const overlap = hasOverlaps && index === 0 ? 64 : 0;
    // A point on the curve with x = 5 and y = 0 gets 1 + 2 + 16 + 32 = 51.
    glyphs.bytes.push(Number(isOnCurve) + flagOf(x, 2, 16) + flagOf(y, 4, 32) + overlap);
  }
  // All x come before all y. The limit of 256 must agree with `flagOf`: -300 has neither of its
  // flags and is written as 0xFE 0xD4, while 0 is left out.
  for (const way of [...outline.map(({ x }) => x), ...outline.map(({ y }) => y)]) {
    if (Math.abs(way) >= 256) glyphs.uint16(way);
    else if (way) glyphs.bytes.push(Math.abs(way));
  }
}
