import { type Matrix, Matrix2D } from '#basics';
import type { DesignNode } from '../nodes/DesignNode';
import type { DesignTree } from '../nodes/DesignTree';
import { getLocalMatrix, getRotationOrigin } from './localMatrix';
import type { Point } from './Point';
import type { Rect } from './Rect';
import { getAxisAlignedWorldBounds, getResizeHandles, getWorldMatrix, type ResizeHandle } from './worldMatrix';

/** What of the canvas a window shows: a canvas point lies at `zoom` times itself plus the pan, in CSS pixels. */
export interface CanvasView {
  readonly panX: number;
  readonly panY: number;
  readonly zoom: number;
}

/** A turn that is shown before it is written. */
export interface RotationPreview {
  readonly nodeId: string;
  /** Degrees. */
  readonly angle: number;
}

/** Leads between the space inside a node, the canvas and the screen. */
export interface NodeSpace {
  /** The node as it is shown. */
  node(node: DesignNode): DesignNode;
  /** -1 for each axis along which the node and what is around it mirror it in the end. */
  reflections(node: DesignNode): Point;
  localMatrix(node: DesignNode): Matrix;
  /** The same without its place. */
  localRotationMatrix(node: DesignNode): Matrix;
  worldMatrix(node: DesignNode): Matrix;
  /** As if nothing were mirrored, at the same place: for what is drawn upright on the node's box. */
  unreflectedWorldMatrix(node: DesignNode): Matrix;
  screenMatrix(node: DesignNode, view: CanvasView): Matrix;
  /** These two are null where nothing leads back, as at a zoom of 0. */
  toLocal(node: DesignNode, canvasPoint: Point): Point | null;
  screenToLocal(node: DesignNode, screenPoint: Point, view: CanvasView): Point | null;
  toWorld(node: DesignNode, localPoint: Point): Point;
  toScreen(node: DesignNode, localPoint: Point, view: CanvasView): Point;
  /** The box on the canvas around the node's corners. */
  bounds(node: DesignNode): Rect;
  handles(node: DesignNode, box?: Partial<Rect>): Record<ResizeHandle, Point>;
  /** A distance inside the node as one on the canvas. */
  direction(node: DesignNode, vector: Point): Point;
  /** The point of the canvas about which the node turns. */
  rotationOrigin(node: DesignNode): Point;
  /** -1 where a turn to the right shows as one to the left. */
  rotationDirection(node: DesignNode): 1 | -1;
  /** Degrees on the canvas. */
  rotation(node: DesignNode): number;
}

export function getNodeSpace(graph: DesignTree, preview: RotationPreview | null = null): NodeSpace {
  const shown = (node: DesignNode) => (node.id === preview?.nodeId ? { ...node, rotation: preview.angle } : node);
  const tree: DesignTree = {
    rootId: graph.rootId,
    nodes: {
      get(id) {
        const node = graph.nodes.get(id);
        return node && shown(node);
      },
    },
  };
  const worldMatrix = (node: DesignNode) => getWorldMatrix(shown(node), tree);
  const screenMatrix = (node: DesignNode, view: CanvasView) => Matrix2D.multiply(viewMatrix(view), worldMatrix(node));

  function reflections(node: DesignNode): Point {
    let [x, y] = [1, 1];
    for (let each: DesignNode | undefined = node; each; each = tree.nodes.get(each.parentId ?? '')) {
      if (each.flipX) x = -x;
      if (each.flipY) y = -y;
    }
    return { x, y };
  }

  return {
    node: shown,
    reflections,
    localMatrix: (node) => getLocalMatrix(shown(node)),
    localRotationMatrix: (node) => getLocalMatrix(shown(node), { x: 0, y: 0 }),
    worldMatrix,
    unreflectedWorldMatrix(node) {
      const matrix = worldMatrix(node);
      const { x, y } = reflections(node);
      const corner = Matrix2D.mapPoint(matrix, { x: x < 0 ? node.width : 0, y: y < 0 ? node.height : 0 });
      const [a, b, , c, d] = matrix;
      return [a * x, b * y, corner.x, c * x, d * y, corner.y, 0, 0, 1];
    },
    screenMatrix,
    toLocal: (node, point) => mapBack(worldMatrix(node), point),
    screenToLocal: (node, point, view) => mapBack(screenMatrix(node, view), point),
    toWorld: (node, point) => Matrix2D.mapPoint(worldMatrix(node), point),
    toScreen: (node, point, view) => Matrix2D.mapPoint(screenMatrix(node, view), point),
    bounds: (node) => getAxisAlignedWorldBounds(shown(node), tree),
    handles: (node, box) => getResizeHandles(shown(node), tree, box),
    direction(node, { x, y }) {
      const [a, b, , c, d] = worldMatrix(node);
      return { x: a * x + b * y, y: c * x + d * y };
    },
    rotationOrigin: (node) => Matrix2D.mapPoint(worldMatrix(node), getRotationOrigin(node)),
    rotationDirection(node) {
      const [a, b, , c, d] = worldMatrix(node);
      return a * d - b * c < 0 ? -1 : 1;
    },
    rotation(node) {
      const [a, , , c] = worldMatrix(node);
      // A negative zero would turn the half turn of a mirrored node around.
      return (Math.atan2(c || 0, a) * 180) / Math.PI;
    },
  };
}

/** From the canvas to the screen. */
export function viewMatrix({ panX, panY, zoom }: CanvasView): Matrix {
  return [zoom, 0, panX, 0, zoom, panY, 0, 0, 1];
}

function mapBack(matrix: Matrix, point: Point): Point | null {
  const inverse = Matrix2D.invert(matrix);
  return inverse && Matrix2D.mapPoint(inverse, point);
}
