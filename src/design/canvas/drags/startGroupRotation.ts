/*
 * Turns layers together by moving each one's rotation origin around a common middle and adding the
 * same turn to its rotation. The closures read one shared angle, which counts from the press and
 * not from the last move. They write values computed from the start, so preview and recorded step
 * can run the same function.
 */
import { Matrix2D } from '#basics';
import { createGraphPreview, type Editor } from '#design/editor';
import {
  containerWorldMatrix,
  type DesignNode,
  getNodeSpace,
  type Rect,
  ROTATION_SNAP_DEGREES,
  rectCenter,
} from '#design/scene';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';
import { angleFrom, normalizedAngle } from './startRotation';

/** Turns several layers about the middle of the box around them; with Shift in steps. */
export function startGroupRotation(
  editor: Editor,
  { nodes, box }: { readonly nodes: readonly DesignNode[]; readonly box: Rect },
  start: CanvasPointer,
): CanvasDrag {
  const { graph } = editor;
  const space = getNodeSpace(graph);
  const middle = rectCenter(box);
  const startAngle = angleFrom(middle, start);
  const preview = createGraphPreview(graph);
  let turn = 0;

  const layers = nodes.map((node) => {
    const { id, x, y, rotation } = node;
    const origin = space.rotationOrigin(node);
    const direction = space.rotationDirection(node);
    const toParent = Matrix2D.invert(containerWorldMatrix(graph.parentOf(node), graph)) ?? Matrix2D.identity();
    // A layer's x and y need not be its rotation origin, so only the origin's shift is added to
    // them. From 50, 50 to 40, 60 means 10 less in x and 10 more in y.
    const before = Matrix2D.mapPoint(toParent, origin);
    return () => {
      const radians = (turn * Math.PI) / 180;
      const [dx, dy] = [origin.x - middle.x, origin.y - middle.y];
      // An origin 10 to the right of the middle comes to lie 10 below it after 90 degrees, as y
      // grows downwards.
      const after = Matrix2D.mapPoint(toParent, {
        x: middle.x + dx * Math.cos(radians) - dy * Math.sin(radians),
        y: middle.y + dx * Math.sin(radians) + dy * Math.cos(radians),
      });
      graph.updateNode(id, {
        x: x + after.x - before.x,
        y: y + after.y - before.y,
        rotation: normalizedAngle(rotation + turn * direction),
      });
    };
  });

  const rotate = () => {
    for (const each of layers) each();
  };

  return {
    transforms: true,
    move(pointer) {
      const angle = normalizedAngle(angleFrom(middle, pointer) - startAngle);
      // Shift rounds the turn, not the layers' own angles, so layers keep their differences.
      turn = pointer.shift ? Math.round(angle / ROTATION_SNAP_DEGREES) * ROTATION_SNAP_DEGREES : angle;
      preview.revert();
      preview.run(rotate);
      editor.requestRepaint();
    },
    commit() {
      preview.revert();
      // Without a turn there is nothing to record, only the reverted preview to draw over.
      if (turn) editor.recordStep('Rotate', rotate);
      else editor.requestRender();
    },
    cancel() {
      if (preview.revert()) editor.requestRender();
    },
  };
}
