/*
 * Turns a layer by the angle the pointer travels around its rotation origin. Until commit only the
 * rotation preview changes; the layer is then written once, if its angle differs.
 */
import type { Editor } from '#design/editor';
import { type DesignNode, getNodeSpace, type Point, ROTATION_SNAP_DEGREES } from '#design/scene';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';

/** Turns a layer about its middle; with Shift in steps. */
export function startRotation(editor: Editor, node: DesignNode, start: CanvasPointer): CanvasDrag {
  const space = getNodeSpace(editor.graph);
  const origin = space.rotationOrigin(node);
  const direction = space.rotationDirection(node);
  const startAngle = angleFrom(origin, start);
  const { rotation } = node;
  let angle = rotation;
  editor.setRotationPreview({ nodeId: node.id, angle });
  return {
    transforms: true,
    move(pointer) {
      // Normalizing the difference takes the short way across the seam of atan2: from 170 to -170
      // is -340, which becomes 20.
      const turned = rotation + normalizedAngle(angleFrom(origin, pointer) - startAngle) * direction;
      // Steps apply to the resulting angle, not to the way turned, so a crooked layer lands on a
      // multiple too.
      angle = normalizedAngle(
        pointer.shift ? Math.round(turned / ROTATION_SNAP_DEGREES) * ROTATION_SNAP_DEGREES : turned,
      );
      editor.setRotationPreview({ nodeId: node.id, angle });
    },
    commit() {
      editor.setRotationPreview(null);
      if (angle !== rotation) editor.recordStep('Rotate', () => editor.graph.updateNode(node.id, { rotation: angle }));
    },
    cancel: () => editor.setRotationPreview(null),
  };
}

/** In degrees. */
export function angleFrom(origin: Point, { x, y }: Point): number {
  return (Math.atan2(y - origin.y, x - origin.x) * 180) / Math.PI;
}

/** From -180 up to 180 degrees. */
export function normalizedAngle(angle: number): number {
  // The second remainder is needed because % keeps a negative sign. 180 itself comes out as -180.
  return ((((angle + 180) % 360) + 360) % 360) - 180;
}
