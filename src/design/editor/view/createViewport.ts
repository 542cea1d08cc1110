import {
  type Bounds,
  type CanvasView,
  getNodeSpace,
  type Point,
  rectToBounds,
  traceMark,
  unionBoundsPair,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';

export type Viewport = ReturnType<typeof createViewport>;

/** Moves the view, and leads from the screen to the canvas. */
export function createViewport(context: EditorContext) {
  const { store, events, requestRepaint, getViewportSize } = context;

  function show(view: CanvasView): void {
    const { panX, panY, zoom } = context.state;
    store.setState({ panX: view.panX, panY: view.panY, zoom: view.zoom });
    if (view.panX !== panX || view.panY !== panY || view.zoom !== zoom) {
      const now = { panX: view.panX, panY: view.panY, zoom: view.zoom };
      traceMark('viewport:changed', { ...now, previousPanX: panX, previousPanY: panY, previousZoom: zoom });
      events.emit('viewport:changed', now, { panX, panY, zoom });
    }
    requestRepaint();
  }

  /** The point under (x, y) on the screen stays there. */
  function setZoomAroundPoint(wanted: number, x: number, y: number): void {
    const { panX, panY, zoom } = context.state;
    const next = withinZoomLimits(wanted);
    const factor = next / zoom;
    show({ zoom: next, panX: x - (x - panX) * factor, panY: y - (y - panY) * factor });
  }

  function pan(dx: number, dy: number): void {
    const { panX, panY, zoom } = context.state;
    show({ zoom, panX: panX + dx, panY: panY + dy });
  }

  /** Puts a box of the canvas into the middle, with room around it, and never enlarges it. */
  function zoomToBounds(minX: number, minY: number, maxX: number, maxY: number): void {
    const { width, height } = getViewportSize();
    const zoom = Math.min(width / (maxX - minX + 2 * padding), height / (maxY - minY + 2 * padding), 1);
    show({ zoom, panX: (width - (minX + maxX) * zoom) / 2, panY: (height - (minY + maxY) * zoom) / 2 });
  }

  function showBoxes(boxes: readonly Bounds[]): void {
    const all = boxes.reduce<Bounds | null>(unionBoundsPair, null);
    if (all) zoomToBounds(all.minX, all.minY, all.maxX, all.maxY);
  }

  function zoomToLevel(level: number): void {
    const { width, height } = getViewportSize();
    setZoomAroundPoint(level, width / 2, height / 2);
  }

  return {
    screenToCanvas(x: number, y: number): Point {
      const { panX, panY, zoom } = context.state;
      return { x: (x - panX) / zoom, y: (y - panY) / zoom };
    },
    setZoomAroundPoint,
    /** By a turn of the wheel. */
    applyZoom(delta: number, x: number, y: number): void {
      const factor = Math.min(1.25, Math.max(0.75, Math.exp(-delta / 50)));
      setZoomAroundPoint(context.state.zoom * factor, x, y);
    },
    pan,
    zoomToBounds,
    centerOn(x: number, y: number, zoom = context.state.zoom): void {
      const { width, height } = getViewportSize();
      const next = withinZoomLimits(zoom);
      const [panX, panY] = [width / 2 - x * next, height / 2 - y * next];
      if (Number.isFinite(panX) && Number.isFinite(panY)) show({ zoom: next, panX, panY });
    },
    zoomToFit: () => showBoxes(context.graph.getChildren(context.state.currentPageId).map(rectToBounds)),
    zoomTo100: () => zoomToLevel(1),
    zoomToLevel,
    zoomToSelection(): void {
      const { graph, state } = context;
      const nodes = graph.getNodes(state.selectedIds);
      showBoxes(
        nodes.map(({ id, width, height }) => rectToBounds({ ...graph.getAbsolutePosition(id), width, height })),
      );
    },
    /** Brings layers into view, as far from the edge as `margin`. */
    revealNodes(ids: readonly string[], margin = 48): void {
      const { graph, state } = context;
      const space = getNodeSpace(graph, state.rotationPreview);
      const box = graph
        .getNodes(ids)
        .map((node) => rectToBounds(space.bounds(node)))
        .reduce<Bounds | null>(unionBoundsPair, null);
      if (!box) return;
      const { panX, panY, zoom } = state;
      const { width, height } = getViewportSize();
      const [left, right] = [box.minX * zoom + panX, box.maxX * zoom + panX];
      const [top, bottom] = [box.minY * zoom + panY, box.maxY * zoom + panY];
      if (right - left > width - 2 * margin || bottom - top > height - 2 * margin) {
        showBoxes([box]);
        return;
      }
      const isInView = left >= margin && top >= margin && right <= width - margin && bottom <= height - margin;
      if (!isInView) pan((width - left - right) / 2, (height - top - bottom) / 2);
    },
  };
}

/** Screen pixels around what is fitted, in canvas units. */
const padding = 80;

function withinZoomLimits(zoom: number): number {
  return Math.min(256, Math.max(0.02, zoom));
}
