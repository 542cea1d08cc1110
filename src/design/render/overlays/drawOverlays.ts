/*
 * Paints everything that lies over the document in one pass, where the order of the calls is the
 * order of the layers: what comes later covers what came before. Whether distances are measured
 * and which node counts as hovered is settled first, so that the steps agree within a frame. Two
 * steps also give something back: the gradient handles decide whether the selection is drawn, and
 * the issue markers are kept on the renderer.
 */
import type { DesignNode } from '#design/scene';
import { drawComponentSetBorders, drawSlotFrames } from './components/drawComponentFrames';
import {
  drawAutoLayoutOutlines,
  drawCodeFocus,
  drawDropTarget,
  drawEnteredContainer,
  drawHoverHighlight,
  drawLayoutInsertIndicator,
  drawMarquee,
  drawSnapGuides,
} from './feedback/drawFeedback';
import { drawGuides } from './guides/drawGuides';
import { drawIssueHighlight, drawIssueMarkers } from './issues/drawIssues';
import { drawLabels } from './labels/drawLabels';
import { drawAutoLayoutHover } from './layout/drawAutoLayoutHover';
import { drawMeasuredSegment, drawMeasurements } from './measurements/drawMeasurements';
import type { OverlayContext } from './OverlayContext';
import { drawPresenceCursors } from './presence/drawPresenceCursors';
import { drawPixelGrid } from './rulers/drawPixelGrid';
import { drawSelection } from './selection/drawSelection';
import { drawGradientHandles } from './shapes/drawGradientHandles';
import { drawShapeHandles } from './shapes/drawShapeHandles';
import { drawTextEdit } from './text/drawTextEdit';
import { drawPen, drawPencil, drawVectorEdit } from './vectors/drawVectorEdit';

/** All that the editor shows over the document, from the bottom up. */
export function drawOverlays(context: OverlayContext): void {
  const { graph, state } = context;
  const { profiler } = context.renderer;
  const isMeasuring = isMeasurementActive(context);
  // The hovered node is dropped while distances show, and also when it is the very node whose
  // points are being edited.
  const isHidden = isMeasuring || state.hoveredNodeId === state.nodeEditState?.nodeId;
  const hovered = isHidden ? undefined : graph.getNode(state.hoveredNodeId ?? '');
  // The state may still name a node that has been removed; then nothing is drawn, as for null.
  const drawFor = (id: string | null, draw: (context: OverlayContext, node: DesignNode) => void) => {
    const node = id !== null && graph.getNode(id);
    if (node) draw(context, node);
  };

  profiler.measurePhase('render:frameTitles', () => drawLabels(context, 'frame'));
  profiler.measurePhase('render:sectionTitles', () => drawLabels(context, 'section'));
  profiler.measurePhase('render:componentLabels', () => drawLabels(context, 'component'));
  if (state.showPixelGrid) drawPixelGrid(context);
  drawComponentSetBorders(context);
  drawFor(state.codeFocusNodeId, drawCodeFocus);
  // Slot frames and auto layout outlines give way to the distances, which are drawn further down.
  if (!isMeasuring) {
    drawSlotFrames(context, hovered);
    drawAutoLayoutOutlines(context, hovered);
  }
  if (hovered) drawHoverHighlight(context, hovered);
  drawIssueHighlight(context);
  drawFor(state.enteredContainerId, drawEnteredContainer);
  drawFor(state.dropTargetId, drawDropTarget);
  drawTextEdit(context);
  // The call draws and answers at once, so it must come before the selection: when it answers
  // true, both the selection and the shape handles are left out.
  if (!drawGradientHandles(context)) {
    profiler.measurePhase('render:selection', () => drawSelection(context));
    // During a transform the selection stays visible, but its shape handles don't.
    if (!state.transforming) drawShapeHandles(context);
  }
  if (isMeasuring) drawMeasurements(context);
  context.renderer.flashes.draw(context);
  if (state.guides.redline) drawMeasuredSegment(context, state.guides.redline.segment);
  drawGuides(context);
  drawSnapGuides(context);
  drawMarquee(context);
  drawLayoutInsertIndicator(context);
  if (!isMeasuring && !state.transforming) drawAutoLayoutHover(context);
  drawVectorEdit(context);
  drawPen(context);
  drawPencil(context);
  // Replaced with each pass, so the stored markers are those of the frame drawn last.
  context.renderer.issueMarkers = drawIssueMarkers(context);
  // Last, so that the cursors lie over everything else.
  drawPresenceCursors(context);
}

/** Distances show, unless something is being typed or drawn. */
function isMeasurementActive({ state }: OverlayContext): boolean {
  // Typing, editing points or using the pen each switches the distances off, whatever the mode
  // says.
  const { measurementMode, editingTextId, nodeEditState, penState } = state;
  return measurementMode !== 'off' && !editingTextId && !nodeEditState && !penState;
}
