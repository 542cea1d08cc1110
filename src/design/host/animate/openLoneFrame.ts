import { type Matrix, Matrix2D } from '#basics';
import type { Size } from '#design/scene';
import { type DrawnPart, isCutContent, plainPart } from './DrawnPart';
import { type PlainClip, plainClip } from './plainClip';

/** The canvas stands for a frame that was chosen alone, so what lies in it lies on the canvas. */
export function openLoneFrame(parts: readonly DrawnPart[], canvas: Size): readonly DrawnPart[] {
  const [frame, ...others] = parts;
  if (others.length || !frame?.parts) return parts;
  const { opacity, effects, place } = frame;
  const inner = openCut(frame, canvas);
  if (!inner || opacity < 1 || (effects.length && !inner[0].isBox)) return parts;
  return inner
    .flatMap((part) => (isCutContent(part) && openCut(part, canvas)) || part)
    .map((part, _, { length }) => ({
      ...part,
      isGround: part.isBox === true && length > 1,
      place: Matrix2D.multiply(place, part.place),
      effects: part.isBox ? [...part.effects, ...effects] : part.effects,
    }));
}

/** The parts of a group, each cut for itself where the canvas would show more of it; nothing for a cut with round corners. */
function openCut({ parts = [], clip }: DrawnPart, canvas: Size): readonly DrawnPart[] | undefined {
  if (!clip) return parts;
  const cut = plainClip(clip);
  if (!cut || cut.radius) return undefined;
  if (cut.maxX >= canvas.width - 1 && cut.maxY >= canvas.height - 1) return parts;
  return parts.map((part) =>
    part.isBox || isWithin(part, cut)
      ? part
      : { ...plainPart(part.name, part.source), clip, isCutByCanvas: true, parts: [part] },
  );
}

function isWithin({ size, place, clip, parts = [] }: DrawnPart, cut: PlainClip, outside?: Matrix): boolean {
  const toCut = outside ? Matrix2D.multiply(outside, place) : place;
  if (!size) return false;
  const corners = [0, size.width].flatMap((x) => [0, size.height].map((y) => Matrix2D.mapPoint(toCut, { x, y })));
  const isInside = corners.every(({ x, y }) => x >= -0.5 && y >= -0.5 && x <= cut.maxX + 0.5 && y <= cut.maxY + 0.5);
  return isInside && (clip !== undefined || parts.every((part) => part.isBox || isWithin(part, cut, toCut)));
}
