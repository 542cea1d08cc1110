import type { CanvasKit, Path } from 'canvaskit-wasm';
import type { DesignNode, Stroke } from '#design/scene';
import { drawPath } from '#platform/drawing';

/** Along what the stroke of a ring without any width runs, on its own side of the ellipse; null for all other nodes. The caller frees it. */
export function thinArcPath(drawing: CanvasKit, node: DesignNode, { align, weight }: Stroke): Path | null {
  const { type, width, height, arcData } = node;
  if (type !== 'ELLIPSE' || !arcData || arcData.innerRadius < 1) return null;
  const inset = align === 'CENTER' ? 0 : (align === 'INSIDE' ? weight : -weight) / 2;
  const start = (arcData.startingAngle * 180) / Math.PI;
  const sweep = (arcData.endingAngle * 180) / Math.PI - start;
  const oval = [inset, inset, width - inset, height - inset];
  return drawPath(drawing, (path) =>
    Math.abs(sweep) >= 359.99 ? path.addOval(oval) : path.arcToOval(oval, start, sweep, true),
  );
}

/** A pie, an arc or a ring; null for an ellipse without `arcData`. The caller frees it. */
export function arcPath(drawing: CanvasKit, { width, height, arcData }: DesignNode): Path | null {
  if (!arcData) return null;
  const { startingAngle, endingAngle, innerRadius } = arcData;
  const start = (startingAngle * 180) / Math.PI;
  const sweep = (endingAngle * 180) / Math.PI - start;
  const isWhole = Math.abs(sweep) >= 359.99;
  const ovalOf = (share: number) => [
    (width * (1 - share)) / 2,
    (height * (1 - share)) / 2,
    (width * (1 + share)) / 2,
    (height * (1 + share)) / 2,
  ];
  return drawPath(drawing, (path) => {
    if (isWhole) {
      path.addOval(ovalOf(1));
      if (innerRadius > 0) path.addOval(ovalOf(innerRadius), true);
      return;
    }
    if (innerRadius <= 0) path.moveTo(width / 2, height / 2);
    path.arcToOval(ovalOf(1), start, sweep, innerRadius > 0);
    if (innerRadius > 0) path.arcToOval(ovalOf(innerRadius), start + sweep, -sweep, false);
    path.close();
  });
}
