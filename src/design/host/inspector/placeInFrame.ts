import { Matrix2D } from '#basics';
import { containerWorldMatrix, type DesignNode, GROUP_NODE_TYPES, type Point, type SceneGraph } from '#design/scene';

/** Where a layer lies in the frame around its groups, which move with what they hold. `toOwn` leads from another place there to its own fields. */
export function placeInFrame(
  graph: SceneGraph,
  node: DesignNode,
): Point & { toOwn(place: Partial<Point>): Partial<Point> } {
  const parent = graph.parentOf(node);
  const frame = parent && graph.closest(parent.id, ({ type }) => !GROUP_NODE_TYPES.has(type));
  const own = { x: node.x, y: node.y };
  if (!parent || frame === parent) return { ...own, toOwn: (place) => place };
  const [inner, outer] = [parent, frame].map((container) => containerWorldMatrix(container, graph));
  const toFrame = Matrix2D.multiply(Matrix2D.invert(outer) ?? Matrix2D.identity(), inner);
  const fromFrame = Matrix2D.invert(toFrame);
  const shown = Matrix2D.mapPoint(toFrame, own);
  return { ...shown, toOwn: (place) => (fromFrame ? Matrix2D.mapPoint(fromFrame, { ...shown, ...place }) : own) };
}
