import type { Canvas } from 'canvaskit-wasm';
import { type DesignNode, type Effect, getLocalMatrix, type Point, type SceneGraph } from '#design/scene';

/** What casts a shadow, and where it falls in the coordinates of that. */
export interface Shadow {
  readonly shape: DesignNode;
  readonly offset: Point;
}

/** Draws in the coordinates of what casts the node's shadows. */
export function inShadowSpace(
  canvas: Canvas,
  graph: SceneGraph,
  node: DesignNode,
  { offset }: Effect,
  draw: (shadow: Shadow) => void,
): void {
  const caster = findShadowCaster(graph, node);
  canvas.save();
  try {
    if (!caster) draw({ shape: node, offset });
    else {
      const matrix = getLocalMatrix(caster);
      canvas.concat([...matrix]);
      const [a, b, , c, d] = matrix;
      draw({ shape: caster, offset: { x: a * offset.x + c * offset.y, y: b * offset.x + d * offset.y } });
    }
  } finally {
    canvas.restore();
  }
}

/** The child whose shape casts the shadows of a node without any paint of its own. */
function findShadowCaster(graph: SceneGraph, { fills, strokes, childIds }: DesignNode): DesignNode | undefined {
  if ([...fills, ...strokes].some(({ visible }) => visible)) return undefined;
  const child = graph.getNode(childIds[0]);
  return child?.visible ? child : undefined;
}
