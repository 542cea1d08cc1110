/*
 * Runs the curve editor in a real browser and checks what it reports through onChange. The pointer
 * is played by synthetic events on the first handle, while keys and button clicks come from
 * userEvent. The props stay the same after a report, so each new gesture starts from the original
 * curve again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { Keyframe } from '#animation/document';
import { EasingCurveEditor } from './EasingCurveEditor';

/**
 * Its bezier counts in shares of the segment, so the values 0 and 9 of the keys don't appear in
 * the expected curves.
 */
const start: Keyframe = { id: 'a', time: 0, value: 0, easing: 'linear', bezier: [0.2, 0.4, 0.6, 0.8] };
const end: Keyframe = { id: 'b', time: 1, value: 9, easing: 'linear' };
const onChange = vi.fn();

beforeEach(() => {
  // All tests share this mock, and some check how often it was called.
  onChange.mockClear();
  // The browser knows no active pointer for a synthetic event, and the real method would throw.
  vi.spyOn(Element.prototype, 'setPointerCapture').mockImplementation(() => {});
});

async function renderEditor(props: Partial<Parameters<typeof EasingCurveEditor>[0]> = {}) {
  const { container } = await render(<EasingCurveEditor start={start} end={end} onChange={onChange} {...props} />);
  const editor = page.elementLocator(container);
  const handle = editor.getByRole('slider', { name: 'Начальная ручка кривой' });
  const point = (type: string, clientX = 0, clientY = 0, pointerType = 'mouse') =>
    handle
      .element()
      .dispatchEvent(new PointerEvent(type, { pointerId: 1, pointerType, clientX, clientY, bubbles: true }));
  const tool = (name: string) => editor.getByRole('button', { name });
  return { handle, point, tool };
}

const lastCurve = () => onChange.mock.lastCall?.[0];

test('a handle stops at the values of the keys, until the curve may leave them', async () => {
  const { point, tool } = await renderEditor();
  point('pointerdown');
  point('pointermove', 5000, -5000);
  // Far to the right and up, both coordinates stop at 1. A move reports with false, the release
  // repeats the curve with true.
  expect(onChange.mock.lastCall).toEqual([{ easing: 'linear', bezier: [1, 1, 0.6, 0.8] }, false]);
  point('pointerup');
  expect(onChange.mock.lastCall).toEqual([{ easing: 'linear', bezier: [1, 1, 0.6, 0.8] }, true]);
  await userEvent.click(tool('Разрешить выход за значения ключей'));
  point('pointerdown');
  point('pointermove', 0, -5000);
  // With overshoot allowed, the height stops at 3 instead of 1.
  expect(lastCurve().bezier[1]).toBe(3);
});

test('a click with a hand that moves a little reports nothing, a cancelled drag the old curve', async () => {
  const { point } = await renderEditor();
  for (const [pointerType, slip] of [
    ['mouse', 3],
    ['touch', 8],
  ] as const) {
    point('pointerdown', 0, 0, pointerType);
    point('pointermove', slip, 0, pointerType);
    point('pointerup', slip, 0, pointerType);
  }
  // Slips of 3 pixels with a mouse and 8 with a finger still count as clicks.
  expect(onChange).not.toHaveBeenCalled();
  point('pointerdown');
  point('pointermove', 50, 0);
  window.dispatchEvent(new Event('brindlarc-graph-cancel'));
  point('pointerup');
  // One call for the move and one for the cancelling. The release afterwards adds none.
  expect(onChange).toHaveBeenCalledTimes(2);
  expect(onChange.mock.lastCall).toEqual([{ easing: 'linear', bezier: start.bezier }, true]);
});

test('arrow keys move a handle by hundredths, with Shift by tenths', async () => {
  const { handle } = await renderEditor();
  (handle.element() as HTMLElement).focus();
  await userEvent.keyboard('{ArrowLeft}');
  expect(lastCurve().bezier).toEqual([0.19, 0.4, 0.6, 0.8]);
  await userEvent.keyboard('{Shift>}{ArrowUp}{/Shift}');
  // The x is 0.2 again and not 0.19, because the parent never handed the first change back.
  expect(lastCurve().bezier).toEqual([0.2, 0.5, 0.6, 0.8]);
});

test('without overshoot a curve is held to the values of the keys', async () => {
  const { tool } = await renderEditor({ start: { ...start, bezier: [0.34, 1.56, 0.64, 1] } });
  // The button is pressed without a click, since a height of 1.56 already lies beyond the keys.
  await expect.element(tool('Разрешить выход за значения ключей')).toHaveAttribute('aria-pressed', 'true');
  await userEvent.click(tool('Разрешить выход за значения ключей'));
  expect(onChange.mock.lastCall).toEqual([{ easing: 'linear', bezier: [0.34, 1, 0.64, 1] }, true]);
});

test('a curve is copied from one editor into all others', async () => {
  const from = await renderEditor({ start: { ...start, easing: 'hold' } });
  const into = await renderEditor();
  await expect.element(into.tool('Вставить кривую')).toBeDisabled();
  await userEvent.click(from.tool('Копировать кривую'));
  await userEvent.click(into.tool('Вставить кривую'));
  // A "hold" takes its unused bezier along when it is copied.
  expect(onChange.mock.lastCall).toEqual([{ easing: 'hold', bezier: start.bezier }, true]);
});
