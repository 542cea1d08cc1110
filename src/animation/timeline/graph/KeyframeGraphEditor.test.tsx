/*
 * Runs the graph editor in a real browser page and works it through accessible roles, pointer
 * events and keys. The owner behind it is a small store that takes over changed tracks and notes
 * the phase of each change in `phases`. That list and `onClose` are shared by the tests, so both
 * are emptied before each one.
 */
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createStore } from 'zustand/vanilla';
import type { Track } from '#animation/document';
import type { EditPhase } from '../EditPhase';
import type { GraphOwner, ShownInGraph } from './GraphState';
import { KeyframeGraphEditor } from './KeyframeGraphEditor';

const keys: Track = [
  { id: 'a', time: 0, value: 0.5, easing: 'linear' },
  { id: 'b', time: 1, value: 1, easing: 'linear' },
];
const phases: EditPhase[] = [];
const onClose = vi.fn();

function createOwner(track: Track): GraphOwner {
  const shown = createStore<ShownInGraph>(() => ({
    track,
    selectedId: 'a',
    duration: 2,
    fps: 30,
    fallback: 1,
    bounds: {},
    disabled: false,
  }));
  return {
    shown,
    time: { now: () => 0, subscribe: () => () => {} },
    onSelect: (selectedId) => shown.setState({ selectedId }),
    onTime() {},
    onChange(track, phase) {
      phases.push(phase);
      // A start only announces an edit. The later phases carry keys to show, and with a cancel
      // these are the ones from the start.
      if (phase !== 'start') shown.setState({ track });
      return undefined;
    },
  };
}

function Owner({ track = keys }: { track?: Track }) {
  // The initializer makes one owner for the life of the component; a new one at each render would
  // lose the selection and the changed keys.
  const [owner] = useState(() => createOwner(track));
  return <KeyframeGraphEditor owner={owner} onClose={onClose} label={'Масштаб X'} unit={'%'} scale={100} />;
}

beforeEach(() => {
  phases.length = 0;
  onClose.mockClear();
  // Events made by hand belong to no active pointer, and for such an id the browser's own
  // `setPointerCapture` throws.
  vi.spyOn(Element.prototype, 'setPointerCapture').mockImplementation(() => {});
});

async function renderValues(track?: Track) {
  const page = await render(<Owner {...(track && { track })} />);
  await userEvent.click(page.getByRole('button', { name: 'Ключи: Значения ключей' }));
  const point = (n: number) => page.getByRole('slider', { name: `Точка графика ${n}` });
  return { page, point, value: page.getByRole('spinbutton', { name: 'Значение точки графика' }) };
}

function send(element: Element, type: string, clientX: number) {
  element.dispatchEvent(new PointerEvent(type, { pointerId: 1, clientX, bubbles: true, cancelable: true }));
}

test('an interrupted curve drag is taken back once, although both editors hear of it', async () => {
  const page = await render(<Owner />);
  const handle = page.getByRole('slider', { name: 'Начальная ручка кривой' }).element();
  send(handle, 'pointerdown', 0);
  send(handle, 'pointermove', 40);
  // Closing an edit clears it before the owner is told, so a second cancel finds nothing open and
  // adds no phase.
  window.dispatchEvent(new Event('brindlarc-graph-cancel'));
  expect(phases).toEqual(['start', 'update', 'cancel']);
});

test('an arrow on a point moves it, and with Command goes on to the editor', async () => {
  const { point } = await renderValues();
  const heard = vi.fn();
  window.addEventListener('keydown', heard, { once: true });
  for (const metaKey of [false, true]) {
    // On the second round this proves that the plain arrow was stopped before it reached the
    // window.
    expect(heard).not.toHaveBeenCalled();
    const arrow = new KeyboardEvent('keydown', { key: 'ArrowUp', metaKey, bubbles: true, cancelable: true });
    point(1).element().dispatchEvent(arrow);
  }
  expect(heard).toHaveBeenCalledOnce();
  expect(phases).toContain('commit');
});

test('of points that lie close together the pressed one is chosen', async () => {
  const close = [0.9, 1, 1.1].map((time, k) => ({ id: `${k}`, time, value: 1, easing: 'linear' as const }));
  const { point } = await renderValues(close);
  for (const n of [2, 1, 3]) {
    await userEvent.click(point(n), { force: true });
    await expect.element(point(n)).toHaveAttribute('aria-current', 'true');
  }
});

test('a typed value goes to its key also when another point is pressed', async () => {
  const { point, value } = await renderValues();
  await expect.element(value).toHaveValue('50');
  await userEvent.click(value);
  await userEvent.click(point(1));
  // A press on the selected point opens an edit, but nothing moved, so it ends as a cancel.
  expect(phases).not.toContain('commit');
  await userEvent.fill(value, '70');
  await userEvent.click(point(2));
  // Shown values are the stored ones times 100: key b holds 1, and the 70 belongs to key a.
  await expect.element(value).toHaveValue('100');
  await userEvent.click(point(1));
  await expect.element(value).toHaveValue('70');
});

test('Escape ends a drag first and closes the graph next', async () => {
  const { point } = await renderValues();
  // Key a is selected from the beginning, so this press already drags instead of selecting.
  send(point(1).element(), 'pointerdown', 0);
  send(point(1).element(), 'pointermove', 60);
  await userEvent.keyboard('{Escape}');
  expect(phases).toEqual(['start', 'update', 'cancel']);
  document.querySelector('section')?.focus();
  await userEvent.keyboard('{Escape}');
  expect(onClose).toHaveBeenCalledOnce();
});
