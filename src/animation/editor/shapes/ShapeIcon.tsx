/*
 * Draws a library shape as a square icon from the path data of a real layer. The layer is made for
 * a default project and moved to the origin, and its bounds then decide the `viewBox`.
 */
import { createProject, insertLibraryShape, layerBounds, layerPathData } from '#animation/document';
import { remembered } from '#platform/ui';

/** A shape of the library as it will look on the canvas. */
export const ShapeIcon = remembered(function ShapeIcon({ id }: { id: string }) {
  const shape = { ...insertLibraryShape(id, frame), x: 0, y: 0 };
  const { minX, minY, maxX, maxY } = layerBounds(shape);
  // The longer side and a fifth of it: bounds of 100 by 60 give 120. With x from -50 to 50 the
  // view begins at -60, which leaves 10 on both sides.
  const side = 1.2 * Math.max(maxX - minX, maxY - minY);
  const paint =
    shape.fill === 'none'
      ? { fill: 'none', stroke: 'currentColor', strokeWidth: shape.strokeWidth }
      : { fill: 'currentColor' };
  return (
    <svg
      width={36}
      height={36}
      viewBox={[(minX + maxX - side) / 2, (minY + maxY - side) / 2, side, side].join(' ')}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
      {...paint}
    >
      <path d={layerPathData(shape)} />
    </svg>
  );
});

/**
 * One project serves all icons. It may stand below the component, which reads it only when it is
 * drawn.
 */
const frame = createProject();
