import type { CanvasKit, Path } from 'canvaskit-wasm';
import { type DesignNode, smoothCornerPath } from '#design/scene';
import { drawPath } from '#platform/drawing';
import { drawCommands } from './drawCommands';

/** A polygon or star with its rounded corners. The caller frees it. */
export function makePolygonPath(drawing: CanvasKit, node: DesignNode): Path {
  return drawPath(drawing, (path) => drawCommands(path, smoothCornerPath(node)));
}
