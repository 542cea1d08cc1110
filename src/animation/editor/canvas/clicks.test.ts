/*
 * Clicks with an unsteady hand on things that the canvas tools take hold of, and checks that the
 * project and the undo state stay as they were. Each combination of thing, zoom and slip opens a
 * new editor with one animated path, finds the place to press from its state, then presses, slips
 * in two steps and lifts.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject, type Layer } from '#animation/document';
import type { Vector } from '#basics';
import { tremblingHands } from '#platform/testing';
import type { AnimationEditorState } from '../AnimationEditorState';
import { canvasPointer } from '../testing/canvasPointer';
import { createTestEditor } from '../testing/createTestEditor';
import { editedContourOf } from './paths/pointEditor';
import type { CanvasToolName } from './tools/canvasTools';
import { selectionFrameOf } from './transform/selectionFrame';

type Place = (state: AnimationEditorState) => Vector | null | undefined;

/**
 * The places are functions because handles, points and tangents can be found only once an editor
 * is open.
 */
const things: [name: string, tool: CanvasToolName, place: Place][] = [
  ['a layer', 'select', () => [256, 256]],
  ['its corner', 'select', (state) => selectionFrameOf(state)?.cornerHandles[3]],
  ['its side', 'select', (state) => selectionFrameOf(state)?.sides[1]],
  ['the handle that turns it', 'select', (state) => selectionFrameOf(state)?.turning?.handle],
  ['a point of its path', 'nodes', (state) => editedContourOf(state)?.v[1]],
  ['the tangent of a point', 'nodes', (state) => tangentOf(state, 0)],
  ['the canvas with the pen', 'pen', () => [300, 200]],
];

/**
 * A contour keeps its tangents relative to their points, so the two are added.
 */
function tangentOf(state: AnimationEditorState, index: number): Vector | null {
  const contour = editedContourOf(state);
  return contour && [contour.v[index][0] + contour.o[index][0], contour.v[index][1] + contour.o[index][1]];
}

test.each(things)('a hand that moves a little while it clicks %s changes nothing', (_, tool, place) => {
  // isDragged measures in client pixels and tells touch from other pointers, so the slips are
  // tried per pointer type at several zooms.
  for (const zoom of [0.25, 1, 4])
    for (const [pointerType, slips] of tremblingHands)
      for (const [dx, dy] of slips) {
        const { editor, layer } = open(tool, zoom);
        const pointer = canvasPointer(editor, { pointerType });
        const { project } = editor.state;
        const [x, y] = place(editor.state) ?? [Number.NaN, Number.NaN];
        pointer.press(x, y, layer);
        // Had the press begun nothing, the checks below would prove nothing.
        expect(editor.openEdits.canvas).not.toBeNull();
        pointer.move(x + dx / 2, y + dy / 2);
        pointer.move(x + dx, y + dy);
        // Read before the lift: a slip with the pen must not pull a tangent out of the new point.
        const { penPoints } = editor.state;
        pointer.end(x + dx, y + dy);
        expect([editor.state.project, editor.state.canUndo]).toEqual([project, false]);
        expect(penPoints.every(({ outX, outY }) => !outX && !outY)).toBe(true);
      }
});

/** An animated path that lies in the middle, and fills the canvas at the largest zoom. */
function open(tool: CanvasToolName, zoom: number) {
  const key = (time: number, value: number) => ({ id: `${time}`, time, value, easing: 'linear' as const });
  const points = [
    { x: -40, y: -40, inX: 0, inY: 0, outX: 30, outY: 0 },
    { x: 40, y: -40 },
    { x: 40, y: 40 },
  ];
  const size = { x: 256, y: 256, width: 80, height: 80 };
  const layer: Layer = createLayer('path', createProject(), {
    ...size,
    points,
    tracks: { x: [key(0, 256), key(1, 300)], rotation: [key(0, 0), key(1, 90)] },
  });
  const { editor } = createTestEditor({ ...createProject(), layers: [layer] });
  editor.store.setState({ selectedLayerId: layer.id, tool, zoom });
  // Point 0 is the one with a tangent to press, 30 long.
  if (tool === 'nodes') editor.store.setState({ selectedPointIndex: 0 });
  return { editor, layer };
}
