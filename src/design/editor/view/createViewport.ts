import { clamp } from '#basics';
import {
  type Bounds,
  type CanvasView,
  type DesignNode,
  fittingView,
  getNodeSpace,
  type Point,
  rectToBounds,
  traceMark,
  unionBoundsPair,
  WHEEL_ZOOM_MAX_STEP,
  WHEEL_ZOOM_MIN_STEP,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { viewCenter } from './ViewportSize';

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

  function zoomToBounds(minX: number, minY: number, maxX: number, maxY: number): void {
    show(fittingView(getViewportSize(), { minX, minY, maxX, maxY }));
  }

  function zoomToNodes(nodes: readonly DesignNode[]): void {
    const box = boxAround(nodes);
    if (box) zoomToBounds(box.minX, box.minY, box.maxX, box.maxY);
  }

  /** As they show, also while they are being turned. */
  function boxAround(nodes: readonly DesignNode[]): Bounds | null {
    const space = getNodeSpace(context.graph, context.state.rotationPreview);
    return nodes.map((node) => rectToBounds(space.bounds(node))).reduce<Bounds | null>(unionBoundsPair, null);
  }

  function zoomToLevel(level: number): void {
    const { width, height, top = 0 } = getViewportSize();
    setZoomAroundPoint(level, width / 2, top + height / 2);
  }

  function centerOn(x: number, y: number, zoom?: number): void {
    const { width, height, top = 0 } = getViewportSize();
    // A huge page may show smaller than anybody can zoom, and stays so.
    const next = zoom === undefined ? context.state.zoom : withinZoomLimits(zoom);
    const [panX, panY] = [width / 2 - x * next, top + height / 2 - y * next];
    if (Number.isFinite(panX) && Number.isFinite(panY)) show({ zoom: next, panX, panY });
  }

  /** How layers lie in the view less its margin, by which factor they would just fit, and how far they are from lying there. */
  function placeInView(ids: readonly string[], margin: number) {
    const { graph, state } = context;
    const box = boxAround(graph.getNodes(ids));
    if (!box) return null;
    const { panX, panY, zoom } = state;
    const { width, height, top: start = 0 } = getViewportSize();
    const [left, right] = [box.minX * zoom + panX, box.maxX * zoom + panX];
    const [top, bottom] = [box.minY * zoom + panY - start, box.maxY * zoom + panY - start];
    return {
      box,
      fitting: Math.min((width - 2 * margin) / (right - left), (height - 2 * margin) / (bottom - top)),
      isWhole: left >= margin && top >= margin && right <= width - margin && bottom <= height - margin,
      fillsView: left <= margin && top <= margin && right >= width - margin && bottom >= height - margin,
      away: {
        x: Math.max(Math.min(0, width - margin - right), margin - left),
        y: Math.max(Math.min(0, height - margin - bottom), margin - top),
      },
    };
  }

  return {
    screenToCanvas(x: number, y: number): Point {
      const { panX, panY, zoom } = context.state;
      return { x: (x - panX) / zoom, y: (y - panY) / zoom };
    },
    /** What lies in the middle of the view. */
    viewCenter: () => viewCenter(getViewportSize(), context.state),
    setZoomAroundPoint,
    /** By a turn of the wheel. */
    applyZoom(delta: number, x: number, y: number): void {
      const factor = clamp(Math.exp(-delta / 50), WHEEL_ZOOM_MIN_STEP, WHEEL_ZOOM_MAX_STEP);
      setZoomAroundPoint(context.state.zoom * factor, x, y);
    },
    pan,
    zoomToBounds,
    centerOn,
    zoomToFit: () => zoomToNodes(context.graph.getChildren(context.state.currentPageId)),
    zoomTo100: () => zoomToLevel(1),
    zoomToLevel,
    zoomToSelection: () => zoomToNodes(context.selectedNodes()),
    /** Brings layers into view, as far from the edge as `margin`. */
    revealNodes(ids: readonly string[], margin = 48): void {
      const place = placeInView(ids, margin);
      if (!place || place.isWhole) return;
      const { box, fitting } = place;
      if (fitting < 1) zoomToBounds(box.minX, box.minY, box.maxX, box.maxY);
      else centerOn((box.minX + box.maxX) / 2, (box.minY + box.maxY) / 2);
    },
    /** The same for somebody at work: the view moves and zooms no more than it must, and not at all within a layer that fills it. */
    keepNodesInView(ids: readonly string[], margin: number): void {
      // A phone that lies on its side has little room.
      const place = placeInView(ids, Math.min(margin, getViewportSize().height / 4));
      if (!place || place.isWhole || place.fillsView) return;
      const { box, fitting, away } = place;
      if (fitting < 1) centerOn((box.minX + box.maxX) / 2, (box.minY + box.maxY) / 2, context.state.zoom * fitting);
      else pan(away.x, away.y);
    },
  };
}

function withinZoomLimits(zoom: number): number {
  return clamp(zoom, 0.02, 256);
}
