import type { PencilState } from '#design/render';
import {
  type DesignNode,
  keepPencilCorners,
  PENCIL_TOLERANCE,
  simplifyPencilPoints,
  smoothPencilStroke,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { nextNumberedName } from '../shapes/layerNames';
import { createPathVector } from './createPathVector';
import { inkOn, inkStrokeOn } from './inkOn';

type PencilStyle = Pick<DesignNode, 'strokes' | 'strokeCap' | 'strokeJoin'>;

/** Lines that a hand draws, which become smooth. The next one looks as the last one was made to look. */
export function createPencil(context: EditorContext) {
  const { store, events, setSelectedIds, requestRender, requestRepaint } = context;
  let lastId: string | null = null;
  let remembered: PencilStyle | undefined;
  /** Of the line in the hand: it stays as it was begun, wherever it leads. */
  let drawn: PencilStyle | undefined;
  events.on('node:updated', (id, changes) => {
    const node = id === lastId ? context.graph.getNode(id) : undefined;
    if (!node || !('strokes' in changes || 'strokeCap' in changes || 'strokeJoin' in changes)) return;
    remembered = { strokes: node.strokes, strokeCap: node.strokeCap, strokeJoin: node.strokeJoin };
  });

  function styleOn(parentId: string): PencilStyle {
    return remembered ?? { strokes: [inkStrokeOn(context, parentId)], strokeCap: 'ROUND', strokeJoin: 'ROUND' };
  }

  function setPencil(pencilState: PencilState | null): void {
    store.setState({ pencilState });
    requestRepaint();
  }

  return {
    /** In a colour that can be seen on the container under the pen. */
    pencilBegin(x: number, y: number, parentId: string = context.state.currentPageId): void {
      drawn = styleOn(parentId);
      const stroke = drawn.strokes.find(({ visible }) => visible);
      const preview = { color: stroke?.color ?? inkOn(context), weight: stroke?.weight ?? 2 };
      setPencil({ points: [{ x, y }], straightFrom: null, preview });
    },
    /** A straight run goes across or down, from where it began. */
    pencilAddPoint(x: number, y: number, straight = false): void {
      const { pencilState } = context.state;
      if (!pencilState) return;
      const { points } = pencilState;
      if (!straight) {
        setPencil({ ...pencilState, straightFrom: null, points: [...points, { x, y }] });
        return;
      }
      const straightFrom = pencilState.straightFrom ?? points.length - 1;
      const anchor = points[straightFrom];
      const isAcross = Math.abs(x - anchor.x) >= Math.abs(y - anchor.y);
      const end = isAcross ? { x, y: anchor.y } : { x: anchor.x, y };
      setPencil({ ...pencilState, straightFrom, points: [...points.slice(0, straightFrom + 1), end] });
    },
    /** A line that ends where it began is closed. */
    pencilCommit(parentId: string = context.state.currentPageId): string | null {
      const { graph, state } = context;
      const points = state.pencilState?.points ?? [];
      setPencil(null);
      const [first, last] = [points[0], points[points.length - 1]];
      const tolerance = PENCIL_TOLERANCE / state.zoom;
      const open = simplifyPencilPoints(points, tolerance);
      if (open.length < 2) return null;
      const isClosed = open.length > 3 && Math.hypot(last.x - first.x, last.y - first.y) * state.zoom <= 8;
      const line = isClosed ? simplifyPencilPoints(points, tolerance, true) : open;
      const network = smoothPencilStroke(keepPencilCorners(line, tolerance, isClosed), isClosed);
      const name = nextNumberedName(graph, parentId, 'Vector');
      lastId = createPathVector(context, parentId, network, { ...(drawn ?? styleOn(parentId)), name, fills: [] });
      setSelectedIds(new Set());
      requestRender();
      return lastId;
    },
    pencilCancel: () => setPencil(null),
  };
}
