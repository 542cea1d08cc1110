/*
 * Turns the path of a font's glyph into drawing commands in pixels and remembers the result for
 * each glyph and scale. A repeated request gets the same array, so callers must not change it.
 * Quadratic curves become cubic ones, which leaves a single kind of curve.
 */
import type { Glyph } from 'fontkit';
import type { PathCommand } from '#design/scene';

/** A letter's outline with y downwards and its origin at (0, 0), the same one each time. `scale` is pixels for a unit of the font. */
export function glyphOutline(glyph: Glyph, scale: number): readonly PathCommand[] {
  const known = outlines.get(glyph) ?? new Map<number, readonly PathCommand[]>();
  const found = known.get(scale);
  if (found) return found;
  // A text that is being resized passes through many.
  if (known.size >= rememberedSizes) known.clear();
  const outline = scaledOutline(glyph, scale);
  outlines.set(glyph, known.set(scale, outline));
  return outline;
}

const outlines = new WeakMap<Glyph, Map<number, readonly PathCommand[]>>();

/**
 * A ninth scale empties the glyph's map before it is added.
 */
const rememberedSizes = 8;

function scaledOutline({ path }: Glyph, scale: number): PathCommand[] {
  let pen = { x: 0, y: 0 };
  return path.commands.map(({ command, args }): PathCommand => {
    const points: { x: number; y: number }[] = [];
    for (let k = 0; k < args.length; k += 2) points.push({ x: args[k] * scale, y: -args[k + 1] * scale });
    const start = pen;
    const end = points.at(-1);
    // Closing a contour is the one command without points.
    if (!end) return { type: 'Z' };
    pen = end;
    if (command === 'moveTo') return { type: 'M', ...end };
    if (command === 'lineTo') return { type: 'L', ...end };
    const [first, second] = command === 'bezierCurveTo' ? points : asCubic(start, points[0], end);
    return { type: 'C', x1: first.x, y1: first.y, x2: second.x, y2: second.y, ...end };
  });
}

interface PenPoint {
  readonly x: number;
  readonly y: number;
}

function asCubic(start: PenPoint, control: PenPoint, end: PenPoint): [PenPoint, PenPoint] {
  // Two thirds of the way to the control point keeps the curve's shape: from 0 over 3 to 6, the
  // cubic controls are 2 and 4.
  const towards = ({ x, y }: PenPoint) => ({ x: x + (2 / 3) * (control.x - x), y: y + (2 / 3) * (control.y - y) });
  return [towards(start), towards(end)];
}
