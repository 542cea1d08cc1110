import { type Matrix, Matrix2D } from '#basics';
import { type CanvasView, type DesignNode, type NodeSpace, type Point, viewMatrix } from '#design/scene';

/** Where a label stands: its pixels begin at a point of the canvas and run along a direction. */
export interface LabelFrame extends Point {
  /** Degrees. */
  readonly rotation: number;
  /** The length of the side at which the label stands, in units of the canvas. */
  readonly width: number;
  readonly height: number;
}

/** Where the name of a node stands. */
export function labelFrame(node: DesignNode, space: NodeSpace): LabelFrame {
  return node.type === 'FRAME' ? uprightLabelFrame(node, space) : turnedLabelFrame(node, space);
}

/** At the corner that shows at the top left, so that the label of a turned node still reads from left to right. */
export function uprightLabelFrame(node: DesignNode, space: NodeSpace): LabelFrame {
  const { width, height } = node;
  const matrix = space.unreflectedWorldMatrix(node);
  const angle = angleOf(matrix);
  const quarters = Math.floor((angle + 45) / 90);
  const quadrant = ((quarters % 4) + 4) % 4;
  const corners: readonly Point[] = [
    { x: 0, y: 0 },
    { x: 0, y: height },
    { x: width, y: height },
    { x: width, y: 0 },
  ];
  const side = quadrant % 2 ? { width: height, height: width } : { width, height };
  return { ...Matrix2D.mapPoint(matrix, corners[quadrant]), ...side, rotation: angle - 90 * quarters };
}

/** At the node's own corner, turned as far as the node is. */
function turnedLabelFrame(node: DesignNode, space: NodeSpace): LabelFrame {
  const matrix = space.unreflectedWorldMatrix(node);
  const { width, height } = node;
  return { ...Matrix2D.mapPoint(matrix, { x: 0, y: 0 }), width, height, rotation: angleOf(matrix) };
}

/** From a label's pixels to the screen. Labels that aren't turned stand on whole pixels. */
export function labelMatrix({ x, y, rotation }: LabelFrame, view: CanvasView): Matrix {
  const matrix = Matrix2D.multiply(
    viewMatrix(view),
    Matrix2D.translated(x, y),
    Matrix2D.rotated((rotation * Math.PI) / 180),
    Matrix2D.scaled(1 / view.zoom, 1 / view.zoom),
  );
  const [a, b, left, c, d, top] = matrix;
  if (Math.abs(b) > 1e-9 || Math.abs(c) > 1e-9) return matrix;
  return [a, b, Math.round(left), c, d, Math.round(top), 0, 0, 1];
}

function angleOf([a, , , c]: Matrix): number {
  return (Math.atan2(c, a) * 180) / Math.PI;
}
