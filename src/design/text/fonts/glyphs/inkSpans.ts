/*
 * Measures how far an outline reaches sideways within a band of heights, for path commands as well
 * as for stored glyphs. Both entry functions move the coordinates to where the glyph stands and
 * feed them to one tracker. It turns quadratic curves into cubic ones and cubic ones into short
 * lines, and each line widens the span. The pen carries over from call to call, so commands must
 * come in drawing order.
 */
import { type GeometryBlob, type PathCommand, type TextGlyph, visitGeometryCommands } from '#design/scene';

/** How far ink reaches to the left and right. */
export type InkSpan = readonly [left: number, right: number];

/** Follows an outline and notes how far it reaches within a band of heights. */
class InkSpanTracker {
  /**
   * Left starts above right, which stands for "no ink yet"; the first included point replaces
   * both.
   */
  #left = Number.POSITIVE_INFINITY;
  #right = Number.NEGATIVE_INFINITY;
  #pen = { x: 0, y: 0 };
  #start = this.#pen;
  readonly #top: number;
  readonly #bottom: number;

  constructor(top: number, bottom: number) {
    this.#top = top;
    this.#bottom = bottom;
  }

  moveTo(x: number, y: number): void {
    this.#pen = { x, y };
    this.#start = this.#pen;
  }

  lineTo(x: number, y: number): void {
    const pen = this.#pen;
    // Points on the band's edge count. A line that lies wholly inside needs no more than its two
    // ends.
    for (const point of [pen, { x, y }]) if (point.y >= this.#top && point.y <= this.#bottom) this.#include(point.x);
    for (const edge of [this.#top, this.#bottom]) {
      // The product is negative only if the ends lie strictly on opposite sides of the edge, so
      // the division can't be by zero. From (0, 0) to (10, 20), an edge at 5 is crossed at 0 + 5 /
      // 20 * 10 = 2.5.
      if ((pen.y - edge) * (y - edge) < 0) this.#include(pen.x + ((edge - pen.y) / (y - pen.y)) * (x - pen.x));
    }
    this.#pen = { x, y };
  }

  quadTo(x1: number, y1: number, x: number, y: number): void {
    const { x: x0, y: y0 } = this.#pen;
    // The same curve as a cubic has its control points two thirds of the way from each end to the
    // quadratic one: from 0 towards 30 gives 20.
    const towards = (from: number, control: number) => from + (2 / 3) * (control - from);
    this.cubicTo(towards(x0, x1), towards(y0, y1), towards(x, x1), towards(y, y1), x, y);
  }

  cubicTo(x1: number, y1: number, x2: number, y2: number, x: number, y: number): void {
    // Read before the loop, because lineTo moves the pen with every piece.
    const { x: x0, y: y0 } = this.#pen;
    for (let piece = 1; piece <= curvePieces; piece++) {
      const t = piece / curvePieces;
      const at = (p0: number, p1: number, p2: number, p3: number) =>
        (1 - t) ** 3 * p0 + 3 * (1 - t) ** 2 * t * p1 + 3 * (1 - t) * t ** 2 * p2 + t ** 3 * p3;
      this.lineTo(at(x0, x1, x2, x), at(y0, y1, y2, y));
    }
  }

  close(): void {
    // This also puts the pen back at the start of the sub-path.
    this.lineTo(this.#start.x, this.#start.y);
  }

  span(): InkSpan | null {
    // A single upright line gives equal sides and still counts as ink.
    return this.#left <= this.#right ? [this.#left, this.#right] : null;
  }

  #include(x: number): void {
    this.#left = Math.min(this.#left, x);
    this.#right = Math.max(this.#right, x);
  }
}

const curvePieces = 24;

/** How far an outline that begins at `x` and `y` reaches between two heights. */
export function inkSpanOfCommands(
  commands: readonly PathCommand[],
  x: number,
  y: number,
  top: number,
  bottom: number,
): InkSpan | null {
  const tracker = new InkSpanTracker(top, bottom);
  for (const command of commands) {
    if (command.type === 'Z') tracker.close();
    else if (command.type === 'C') {
      const { x1, y1, x2, y2 } = command;
      tracker.cubicTo(x + x1, y + y1, x + x2, y + y2, x + command.x, y + command.y);
    } else tracker[command.type === 'M' ? 'moveTo' : 'lineTo'](x + command.x, y + command.y);
  }
  return tracker.span();
}

/** The same for a letter that is stored with a text. */
export function inkSpanOfGeometryBlob(
  blob: GeometryBlob,
  { x, y, fontSize = 0, scaleX = 1, scaleY = 1 }: TextGlyph,
  top: number,
  bottom: number,
): InkSpan | null {
  const tracker = new InkSpanTracker(top, bottom);
  visitGeometryCommands(blob, (command, coordinates) => {
    // Coordinates alternate between x and y, in multiples of the font size, and y is turned over:
    // 0.5 at size 20 with `y` = 100 becomes 90.
    const [a, b, c, d, e, f] = coordinates.map((value, index) =>
      index % 2 ? y - value * fontSize * scaleY : x + value * fontSize * scaleX,
    );
    if (command === 1) tracker.moveTo(a, b);
    else if (command === 2) tracker.lineTo(a, b);
    else if (command === 3) tracker.quadTo(a, b, c, d);
    else if (command === 4) tracker.cubicTo(a, b, c, d, e, f);
    else tracker.close();
  });
  return tracker.span();
}
