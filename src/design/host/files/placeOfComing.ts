import type { Editor } from '#design/editor';
import { getAxisAlignedWorldBounds, type Point, rectCenter } from '#design/scene';

/** Where pictures, drawings and texts from elsewhere come, by default where the user looks. */
export function placeOfComing(editor: Editor, point?: Point) {
  const last = lastComing.get(editor);
  const { selectedIds } = editor.state;
  const isUntouched = last?.ids.length === selectedIds.size && last.ids.every((id) => selectedIds.has(id));
  // Never into what came last, or beside its layers.
  if (last && isUntouched) editor.select(last.neighbours);
  const first = point ?? usualPlace(editor);
  const neighbours = neighboursAt(editor, first);
  // What comes one after the other would cover each other.
  const before = last && isUntouched && !point && last.first.x === first.x && last.first.y === first.y ? last.count : 0;
  const aside = 24 * before;
  return {
    /** How far they lie down and to the right of the first that came there. */
    aside,
    /** What is selected while they come, and so takes them or stands beside them. */
    neighbours,
    /** Each lies a little further down. */
    at: (k: number): Point => ({ x: first.x + aside + 24 * k, y: first.y + aside + 24 * k }),
    /** Has the next ones follow them. */
    note(ids: readonly string[]): void {
      lastComing.set(editor, { ids, neighbours, first, count: before + ids.length });
    },
  };
}

interface Coming {
  /** Left selected. */
  readonly ids: readonly string[];
  readonly neighbours: readonly string[];
  readonly first: Point;
  readonly count: number;
}

const lastComing = new WeakMap<Editor, Coming>();

/** In the middle of the frame that is selected, if that can be seen, or else of the view. */
function usualPlace(editor: Editor): Point {
  const { graph, state } = editor;
  const view = editor.viewCenter();
  const parent = graph.getNode(editor.getInsertionParent());
  if (!parent || parent.id === state.currentPageId) return view;
  const middle = rectCenter(getAxisAlignedWorldBounds(parent, graph));
  const corner = editor.screenToCanvas(0, 0);
  const isInView = (['x', 'y'] as const).every(
    (axis) => Math.abs(middle[axis] - view[axis]) < view[axis] - corner[axis],
  );
  return isInView ? middle : view;
}

/** Never a frame that lies elsewhere. */
function neighboursAt(editor: Editor, { x, y }: Point): readonly string[] {
  const { graph, state } = editor;
  const parentId = editor.getInsertionParent();
  const isAtPlace = parentId === state.currentPageId || graph.isPointInNode(parentId, x, y);
  return isAtPlace ? [...state.selectedIds] : [];
}
