/*
 * Turns the rectangle of one text decoration into area on the caller's path: a bar, a row of dots
 * or a wave, picked from a table by its style. The wave is first a line and then stroked into an
 * outline, so that each style can be filled alike.
 */
import type { CanvasKit, PathBuilder } from 'canvaskit-wasm';
import type { DecorationRect } from '#design/text';
import { drawPath } from '#platform/drawing';
import { strokePrecision } from '../strokes/strokePrecision';

/** Adds a line under or through a text to a path, as its style shows it. */
export function addDecoration(drawing: CanvasKit, path: PathBuilder, line: DecorationRect): void {
  if (line.height > 0) styles[line.style](path, line, drawing);
}

const styles: Record<DecorationRect['style'], (path: PathBuilder, line: DecorationRect, drawing: CanvasKit) => void> = {
  SOLID(path, { x, y, width, height }) {
    path.addRect([x, y, x + width, y + height]);
  },
  DOTTED(path, { x, y, width, height }) {
    const radius = height / 2;
    // Dots keep a gap as wide as themselves, and the last must fit whole: height 2 and width 10
    // from x 0 give centres 1, 5 and 9.
    for (let center = x + radius; center <= x + width - radius; center += 2 * height) {
      path.addCircle(center, y + radius, radius);
    }
  },
  WAVY(path, { x, y, width, height }, drawing) {
    const wave = 3.5 * height;
    const middle = y + height / 2;
    // A wave gets up to 32 pieces, none planned shorter than 0.25: height 4 gives 0.4375, height 2
    // stops at 0.25.
    const step = Math.max(0.25, wave / 32);
    const heightAt = (along: number) => middle + (height / 2) * Math.cos((2 * Math.PI * along) / wave);
    const line = drawPath(drawing, (builder) => {
      builder.moveTo(x, heightAt(0));
      for (let along = step; along < width; along += step) builder.lineTo(x + along, heightAt(along));
      builder.lineTo(x + width, heightAt(width));
    });
    const stroke = line.makeStroked({ width: (2 * height) / 3, precision: strokePrecision });
    if (stroke) path.addPath(stroke);
    stroke?.delete();
    line.delete();
  },
};
