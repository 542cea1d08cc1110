import { type BezierContour, curveAlong, trembling, type Vector } from '#basics';
import type { PencilState } from '#design/render';
import type { DesignNode, VectorNetwork } from '#design/scene';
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
      const line = curveAlong(
        points.map(({ x, y }) => [x, y]),
        trembling / state.zoom,
      );
      if (line.v.length < 2) return null;
      const network = networkOf(line);
      const name = nextNumberedName(graph, parentId, 'Vector');
      lastId = createPathVector(context, parentId, network, { ...(drawn ?? styleOn(parentId)), name, fills: [] });
      setSelectedIds(new Set());
      requestRender();
      return lastId;
    },
    pencilCancel: () => setPencil(null),
  };
}

/** The line as it is stroked, with nothing to fill. */
function networkOf({ v, i, o, c }: BezierContour): VectorNetwork {
  const point = ([x, y]: Vector) => ({ x, y });
  const ends = c ? v : v.slice(1);
  return {
    vertices: v.map((vertex, k) => ({ ...point(vertex), handleMirroring: isSmooth(i[k], o[k]) ? 'ANGLE' : 'NONE' })),
    segments: ends.map((_, start) => {
      const end = (start + 1) % v.length;
      return { start, end, tangentStart: point(o[start]), tangentEnd: point(i[end]) };
    }),
    regions: [],
  };
}

function isSmooth([inX, inY]: Vector, [outX, outY]: Vector): boolean {
  const [across, along] = [inX * outY - inY * outX, inX * outX + inY * outY];
  return along < 0 && Math.abs(across) < -1e-6 * along;
}
