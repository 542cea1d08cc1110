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
import type { OverlayContext } from './OverlayContext';
import { drawSelection } from './selection/drawSelection';

/** All that the editor shows over the document, from the bottom up. */
export function drawOverlays(context: OverlayContext): void {
  const { graph, state } = context;
  const find = (id: string | null) => (id === null ? undefined : graph.getNode(id));
  const isMeasuring = isMeasurementActive(context);
  const hovered =
    isMeasuring || state.hoveredNodeId === state.nodeEditState?.nodeId ? undefined : find(state.hoveredNodeId);
  const [codeFocus, entered, dropTarget] = [state.codeFocusNodeId, state.enteredContainerId, state.dropTargetId].map(
    find,
  );

  if (codeFocus) drawCodeFocus(context, codeFocus);
  if (!isMeasuring) drawAutoLayoutOutlines(context, hovered);
  if (hovered) drawHoverHighlight(context, hovered);
  if (entered) drawEnteredContainer(context, entered);
  if (dropTarget) drawDropTarget(context, dropTarget);
  drawSelection(context);
  drawSnapGuides(context);
  drawMarquee(context);
  drawLayoutInsertIndicator(context);
}

/** Distances show, unless something is being typed or drawn. */
function isMeasurementActive({ state }: OverlayContext): boolean {
  const { measurementMode, editingTextId, nodeEditState, penState } = state;
  return measurementMode !== 'off' && !editingTextId && !nodeEditState && !penState;
}
