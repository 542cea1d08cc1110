/*
 * Looks up what lies under the arrow and answers with the means to take hold of it: a `start`, and
 * for some grips a cursor or the guide. The first find wins, in the order gradient handle, shape
 * handle, handle of the selection, guide. Looking begins no drag, since each drag is made only
 * inside `start`.
 */
import type { Editor } from '#design/editor';
import type { GuideRef } from '#design/render';
import type { CanvasDrag, CanvasPointer } from '../drags/CanvasDrag';
import { dragOrSelect } from '../drags/dragOrSelect';
import { gradientHandleAt, startGradient } from '../drags/startGradient';
import { startGroupResize } from '../drags/startGroupResize';
import { startGroupRotation } from '../drags/startGroupRotation';
import { guideAt, guideCursors, startGuide } from '../drags/startGuide';
import { startResize } from '../drags/startResize';
import { startRotation } from '../drags/startRotation';
import { shapeHandleAt, startShapeHandle } from '../drags/startShapeHandle';
import { groupHandleAt, handleAt } from '../hits/selectionHits';
import { resizeCursor, rotateCursor } from './cursors';

interface Grip {
  /**
   * Left out for gradient and shape handles, so whoever reads it has to cope without one.
   */
  readonly cursor?: string;
  readonly guide?: GuideRef;
  /**
   * `pressSelect` passes the answer on even when it is null, so a press on a grip doesn't go on to
   * the layers below.
   */
  start(): CanvasDrag | null;
}

/** The handle or guide that the arrow takes hold of there, before any layer. */
export function gripAt(editor: Editor, pointer: CanvasPointer): Grip | null {
  const gradient = gradientHandleAt(editor, pointer);
  if (gradient) return { start: () => startGradient(editor, gradient) };
  // The empty object lets both names be read when no handle is there; both are then undefined and
  // the search goes on.
  const { node, handle } = shapeHandleAt(editor, pointer) ?? {};
  if (node && handle) return { start: () => startShapeHandle(editor, { node, handle }, pointer) };
  // The sides of a layer that lies on a guide can be pulled all the same.
  return (editor.state.gradientEdit ? null : selectionGripAt(editor, pointer)) ?? guideGripAt(editor, pointer);
}

/**
 * Handles of a group are asked for before those of a single layer. While a gradient is edited this
 * isn't called at all, and guides can still be found.
 */
function selectionGripAt(editor: Editor, pointer: CanvasPointer): Grip | null {
  const group = groupHandleAt(editor, pointer);
  if (group) {
    const { handle, angle } = group;
    // A group hit without a handle is one for turning, which is why this case has to come before
    // the resize that needs the handle.
    if (!handle)
      return {
        cursor: rotateCursor(angle),
        start: () => dragOrSelect(editor, pointer, startGroupRotation(editor, group, pointer)),
      };
    return {
      cursor: resizeCursor(angle),
      start: () => dragOrSelect(editor, pointer, startGroupResize(editor, group, handle, pointer)),
    };
  }
  const hit = handleAt(editor, pointer);
  if (!hit) return null;
  const { node, handle, angle } = hit;
  if (handle.kind === 'rotate')
    return {
      cursor: rotateCursor(angle),
      start: () => dragOrSelect(editor, pointer, startRotation(editor, node, pointer)),
    };
  return {
    cursor: resizeCursor(angle),
    start: () => dragOrSelect(editor, pointer, startResize(editor, node, handle.handle, pointer)),
  };
}

function guideGripAt(editor: Editor, pointer: CanvasPointer): Grip | null {
  const hit = guideAt(editor, pointer);
  if (!hit) return null;
  const { ownerId, guideId, axis } = hit;
  return {
    cursor: guideCursors[axis],
    guide: { ownerId, guideId },
    start: () => startGuide(editor, axis, pointer, hit),
  };
}
