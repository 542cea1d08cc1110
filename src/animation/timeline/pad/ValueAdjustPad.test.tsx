/*
 * Drives the pad with pointer events and keys and checks the sequence of phases its owner
 * receives. An edit opens with "start" and closes with either "commit" or "cancel"; a cancel
 * carries the values from the beginning.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createLayer, createProject, layerPoseAt } from '#animation/document';
import { ValueAdjustPad, type ValueAdjustPadProps } from './ValueAdjustPad';

const project = createProject();
const pose = layerPoseAt(createLayer('star', project, { x: 10, y: 20 }), 0);
const onAdjust = vi.fn<NonNullable<ValueAdjustPadProps['onAdjust']>>();

beforeEach(() => {
  // The answer to "start" is what the pad works from, so the mock hands the values back. Without
  // an answer the pad would do nothing.
  onAdjust.mockReset().mockImplementation((_, values) => values);
  // A browser throws when asked to capture a pointer that isn't active, and pointer 1 exists only
  // in these events.
  vi.spyOn(Element.prototype, 'setPointerCapture').mockImplementation(() => {});
});

async function renderPad(locked = false) {
  const { container, unmount } = await render(
    <ValueAdjustPad pose={{ ...pose, locked }} properties={['x', 'y']} composition={project} onAdjust={onAdjust} />,
  );
  const pad = container.firstElementChild as HTMLElement;
  const point = (type: string, clientX = 0) =>
    pad.dispatchEvent(new PointerEvent(type, { pointerId: 1, clientX, bubbles: true, cancelable: true }));
  return { pad, point, unmount };
}

const steps = () => onAdjust.mock.calls.map(([, values, phase]) => [phase, values.x, values.y]);

test('a drag is one edit, a press that doesn’t move is none', async () => {
  const { pad, point } = await renderPad();
  point('pointerdown');
  // Two pixels are too few to count as a drag, so no update follows and the edit is cancelled.
  point('pointermove', 2);
  point('pointerup');
  expect(steps()).toEqual([
    ['start', 10, 20],
    ['cancel', 10, 20],
  ]);
  onAdjust.mockClear();
  point('pointerdown');
  // Half the pad's width moves x by 256, from 10 to 266; y stays.
  point('pointermove', pad.clientWidth / 2);
  point('pointerup');
  expect(steps()).toEqual([
    ['start', 10, 20],
    ['update', 266, 20],
    ['commit', 266, 20],
  ]);
});

test.each<[string, (pad: Awaited<ReturnType<typeof renderPad>>) => unknown]>([
  ['Escape', () => userEvent.keyboard('{Escape}')],
  ['a pointer that is taken away', ({ point }) => point('pointercancel')],
  ['an editor that ends all gestures', () => window.dispatchEvent(new Event('brindlarc-editor-gesture-cancel'))],
  ['a pad that goes away', ({ unmount }) => unmount()],
])('%s takes the drag back', async (_, end) => {
  const pad = await renderPad();
  pad.point('pointerdown');
  pad.point('pointermove', 50);
  await end(pad);
  // The gesture is over, so this lift must add nothing: start, update and cancel make the three
  // calls.
  pad.point('pointerup');
  expect(steps().at(-1)).toEqual(['cancel', 10, 20]);
  expect(onAdjust).toHaveBeenCalledTimes(3);
});

test('each arrow key is one edit of its own axis; a locked layer has none', async () => {
  const { pad } = await renderPad();
  pad.focus();
  // Down adds 1 to y, Shift with Left takes 10 from x. The other axis is undefined because it
  // isn't part of the edit.
  await userEvent.keyboard('{ArrowDown}{Shift>}{ArrowLeft}{/Shift}');
  expect(steps()).toEqual([
    ['start', undefined, 20],
    ['commit', undefined, 21],
    ['start', 10, undefined],
    ['commit', 0, undefined],
  ]);
  onAdjust.mockClear();
  const locked = await renderPad(true);
  locked.point('pointerdown');
  // A locked pad has no tab index, so the key is sent straight to it.
  locked.pad.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown', bubbles: true }));
  expect(onAdjust).not.toHaveBeenCalled();
});
