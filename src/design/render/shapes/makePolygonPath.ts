import type { CanvasKit, Path } from 'canvaskit-wasm';
import { type DesignNode, smoothCornerPath } from '#design/scene';
import { drawPath } from '#platform/drawing';

/** A polygon or star with its rounded corners. The caller frees it. */
export function makePolygonPath(drawing: CanvasKit, node: DesignNode): Path {
  return drawPath(drawing, (path) => {
    for (const command of smoothCornerPath(node)) {
      if (command.type === 'M') path.moveTo(command.x, command.y);
      else if (command.type === 'L') path.lineTo(command.x, command.y);
      else if (command.type === 'C') {
        path.cubicTo(command.x1, command.y1, command.x2, command.y2, command.x, command.y);
      } else path.close();
    }
  });
}
