import type { Editor } from '#design/editor';
import type { Point, Rect, ResizeHandle } from '#design/scene';
import { computeSnap, type SnapSources } from './computeSnap';

/** How far the sides of a box that a handle moves are from being in line with something, which then shows. */
export function snapSides(editor: Editor, handle: ResizeHandle, box: Rect, sources: SnapSources): Point {
  const [west, north] = [handle.includes('w'), handle.includes('n')];
  const [across, down] = [west || handle.includes('e'), north || handle.includes('s')];
  const edges = {
    x: across && !west ? box.x + box.width : box.x,
    y: down && !north ? box.y + box.height : box.y,
    width: across ? 0 : box.width,
    height: down ? 0 : box.height,
  };
  const { correction, guides } = computeSnap(editor, edges, sources);
  editor.setSnapGuides(guides.filter(({ axis }) => (axis === 'x' ? across : down)));
  return { x: across ? correction.x : 0, y: down ? correction.y : 0 };
}
