/*
 * Scales several layers along with the box around them. Each layer gets a closure that computes
 * its place and size from the matrices of the press and the shared current box. A move updates
 * that box and runs the closures in a preview; commit runs the same closures once more inside a
 * recorded step. Both need the layers back in their first state, so the preview is reverted
 * before.
 */
import { Matrix2D } from '#basics';
import { createGraphPreview, type Editor } from '#design/editor';
import { type DesignNode, getWorldMatrix, type Point, type Rect, type ResizeHandle } from '#design/scene';
import { snapSources } from '../snapping/computeSnap';
import { snapSides } from '../snapping/snapSides';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';
import { createLayerResizer } from './createLayerResizer';
import { centeredBox, resizedBox } from './resizedBox';

/** Pulls the box around several layers, which keep their places and shares in it. */
export function startGroupResize(
  editor: Editor,
  { nodes, box: old }: { readonly nodes: readonly DesignNode[]; readonly box: Rect },
  handle: ResizeHandle,
  start: CanvasPointer,
): CanvasDrag {
  const { graph } = editor;
  const ids = new Set(nodes.map(({ id }) => id));
  // Needs at least one layer: the first one's parent tells where to look for snapping.
  const sources = snapSources(editor, nodes[0].parentId ?? editor.state.currentPageId, ids);
  const preview = createGraphPreview(graph);
  let box = old;

  const resizers = nodes.map((node) => createLayerResizer(editor, node));
  const layers = nodes.map((node, k) => {
    const { width, height, type } = node;
    const toWorld = getWorldMatrix(node, graph);
    const toOwn = Matrix2D.invert(toWorld) ?? Matrix2D.identity();
    const resizer = resizers[k];
    return () => {
      // A box without width or height, as around a level line, is divided by 1 instead of zero.
      const scale = { x: box.width / (old.width || 1), y: box.height / (old.height || 1) };
      /** Where a point of the layer comes to lie, in its own space. */
      const moved = (point: Point): Point => {
        const { x, y } = Matrix2D.mapPoint(toWorld, point);
        // The share within the box stays: with the box at 100 growing from 200 to 300 wide, a
        // point at 150 goes to 175.
        return Matrix2D.mapPoint(toOwn, { x: box.x + (x - old.x) * scale.x, y: box.y + (y - old.y) * scale.y });
      };
      const [a, b, , c, d] = toWorld;
      // Compares the length of each of the layer's axes before and after scaling. A layer turned
      // by 90 degrees thus takes its width from the vertical scale; at 45 degrees, doubling only
      // across makes a width of 100 about 158.
      const size = {
        width: (width * Math.hypot(a * scale.x, c * scale.y)) / (Math.hypot(a, c) || 1),
        height: (height * Math.hypot(b * scale.x, d * scale.y)) / (Math.hypot(b, d) || 1),
      };
      // A line is held by its starting point, other layers by their middle.
      if (type === 'LINE') return resizer.resize({ ...moved({ x: 0, y: 0 }), ...size });
      const middle = moved({ x: width / 2, y: height / 2 });
      // Not on whole pixels: gaps that were even would get uneven.
      resizer.resize({ x: middle.x - size.width / 2, y: middle.y - size.height / 2, ...size });
    };
  });

  const resize = () => {
    for (const each of layers) each();
  };

  return {
    transforms: true,
    scrolls: true,
    move(pointer) {
      const way = { x: pointer.x - start.x, y: pointer.y - start.y };
      const ratio = pointer.shift && old.width > 0 && old.height > 0 ? old.width / old.height : null;
      preview.revert();
      editor.setSnapGuides([]);
      // Snapping is left out when pulling from the centre, with a fixed ratio or with Control.
      if (pointer.alt) box = centeredBox(handle, old, way, ratio);
      else {
        // The second call moves the pulled sides of the new box on by the distance to what they
        // snap to.
        box = resizedBox(handle, old, way, ratio, old);
        if (ratio === null && !pointer.control)
          box = resizedBox(handle, box, snapSides(editor, handle, box, sources), null, box);
      }
      preview.run(resize);
      editor.requestRepaint();
    },
    commit() {
      editor.setSnapGuides([]);
      preview.revert();
      // An unchanged size leaves no step.
      if (box.width === old.width && box.height === old.height) editor.requestRender();
      else
        editor.recordStep('Resize', () => {
          editor.resizeWithSections(nodes, resize);
          for (const { release } of resizers) release();
        });
    },
    cancel() {
      editor.setSnapGuides([]);
      if (preview.revert()) editor.requestRender();
    },
  };
}
