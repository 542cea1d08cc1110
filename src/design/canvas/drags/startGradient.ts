/*
 * Edits the one gradient that the editor's state names by layer, paint list and index, together
 * with its chosen colour stop. A press is first tested against the overlay, and its hit then
 * starts a drag. Drags and removals change the paint through a node preview, which becomes a step
 * when committed. The chosen stop lives in the store apart from that preview, so it has to be kept
 * in line by hand.
 */
import { isDeepEqual } from '#basics';
import type { Editor } from '#design/editor';
import type { GradientEdit } from '#design/render';
import {
  type DesignNode,
  dragGradientHandle,
  type GradientOverlayHit,
  getGradientEditTarget,
  getNodeSpace,
  gradientOverlayForEdit,
  gradientPositionAt,
  hitGradientOverlay,
  type Paint,
  type Point,
} from '#design/scene';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';

/** The handle or the colour stop that lies under the pointer while a gradient is open. */
export function gradientHandleAt({ graph, state }: Editor, pointer: CanvasPointer): GradientOverlayHit | null {
  const { screen, isFinger } = pointer;
  const overlay = gradientOverlayForEdit(graph, state.gradientEdit, state, state.rotationPreview);
  const hit = overlay && hitGradientOverlay(overlay, screen);
  if (hit || !overlay || !isFinger) return hit;
  // Only fingers get this second try, and only for handles. The first dot within reach wins, even
  // if another is nearer.
  const dot = overlay.dots.find(({ point }) => Math.hypot(point.x - screen.x, point.y - screen.y) <= fingerReach);
  return dot ? { kind: 'handle', handle: dot.handle } : null;
}

/** Pixels. */
const fingerReach = 18;

/** Turns and stretches the open gradient by a handle, or moves a colour along it. */
export function startGradient(editor: Editor, hit: GradientOverlayHit): CanvasDrag | null {
  const { graph } = editor;
  const edit = editor.state.gradientEdit;
  const target = getGradientEditTarget(graph, edit);
  if (!edit || !target) return null;
  // Paint and transform are those of the press. Each move computes from them again, so changes
  // don't add up.
  const { node, paint, type, transform } = target;
  const { width, height } = node;
  const { gradientStops = [] } = paint;

  const selectStop = (stop: number | null) => {
    editor.store.setState({ gradientEdit: { ...edit, stop } });
    editor.requestRepaint();
  };

  const changesAt = (own: Point, isStepped: boolean): Partial<Paint> => {
    if (hit.kind === 'handle')
      return { gradientTransform: dragGradientHandle(type, transform, width, height, hit.handle, own, isStepped) };
    const dragged = { ...gradientStops[hit.index], position: gradientPositionAt(type, transform, width, height, own) };
    // The hit's index belongs to the stops as they were at the press, so each move starts from
    // that list. Of stops at 0, 0.5 and 1, the first dragged to 0.7 comes second.
    const stops = gradientStops.with(hit.index, dragged).toSorted((a, b) => a.position - b.position);
    // Found by identity, as two stops may have the same position; the choice follows the colour
    // past its neighbours.
    selectStop(stops.indexOf(dragged));
    return { gradientStops: stops };
  };

  // Chosen at the press already, so a click without a move chooses a stop as well.
  if (hit.kind === 'stop') selectStop(hit.index);
  const preview = editor.beginNodePreview('Edit gradient');
  return {
    move(pointer) {
      const own = getNodeSpace(graph).toLocal(node, pointer);
      if (!own || preview.closed) return;
      preview.update(node.id, paintChanges(node, edit, changesAt(own, pointer.shift)));
    },
    commit() {
      // The layer carries the previewed paint by now. Coming back to the start, or not moving,
      // leaves no step.
      if (isDeepEqual(node[edit.paint][edit.index], paint)) preview.cancel();
      else preview.commit();
    },
    cancel() {
      preview.cancel();
      // The preview knows nothing of the choice, so the stop from before the press is set again.
      selectStop(edit.stop);
    },
  };
}

/**
 * Copies the list with one paint changed, and names only the list that the gradient is in.
 */
function paintChanges({ fills, strokes }: DesignNode, { paint, index }: GradientEdit, changes: Partial<Paint>) {
  return paint === 'fills'
    ? { fills: fills.with(index, { ...fills[index], ...changes }) }
    : { strokes: strokes.with(index, { ...strokes[index], ...changes }) };
}

/** Removes the chosen colour of the open gradient, and chooses the next; the last two stay. Tells whether one was chosen. */
export function removeSelectedStop(editor: Editor): boolean {
  const edit = editor.state.gradientEdit;
  const { node, paint } = getGradientEditTarget(editor.graph, edit) ?? {};
  const stops = paint?.gradientStops ?? [];
  if (!edit || !node || edit.stop === null || !stops[edit.stop]) return false;
  // Still true, because a stop was chosen, though nothing is removed.
  if (stops.length < 3 || node.locked) return true;
  const gradientStops = stops.toSpliced(edit.stop, 1);
  const preview = editor.beginNodePreview('Edit gradient');
  preview.update(node.id, paintChanges(node, edit, { gradientStops }));
  preview.commit();
  // Of three stops, removing index 2 leaves two, so the choice falls back to 1. Removing index 0
  // keeps 0, which is the next colour.
  editor.store.setState({ gradientEdit: { ...edit, stop: Math.min(edit.stop, gradientStops.length - 1) } });
  return true;
}

/** Whoever presses beside the gradient's handles no longer means one of its colours. */
export function leaveStop(editor: Editor): void {
  const edit = editor.state.gradientEdit;
  if (edit && edit.stop !== null) editor.store.setState({ gradientEdit: { ...edit, stop: null } });
}
