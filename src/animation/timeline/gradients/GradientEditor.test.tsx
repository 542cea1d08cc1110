/*
 * Tests the fill editor in a browser by the events it sends to its owner. `Owner` holds the shown
 * fill in a store, records each event and applies the patches of updates, so the editor sees its
 * own changes come back. Most tests compare the order of phases and the last patch: an edit should
 * be a start, its updates and one commit or cancel. `setFill` also lets a test change the fill
 * from outside.
 */
import { useState } from 'react';
import { beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createStore } from 'zustand/vanilla';
import { createLayer, createProject, type Layer } from '#animation/document';
import { createDefaultGradient } from './createDefaultGradient';
import type { FillOwner, ShownFill } from './createFillEdits';
import type { FillEditEvent, LayerFill } from './FillEditEvent';
import { GradientEditor } from './GradientEditor';

const project = createProject();
const events: FillEditEvent[] = [];
/**
 * Set when `Owner` first renders, so a test can use it only after `renderFill`.
 */
let setFill: (fill: LayerFill) => void;

beforeEach(() => {
  events.length = 0;
});

function Owner({ start }: { start: Layer }) {
  // Made in the state's initializer, so that the store and its fill survive later renders.
  const [owner] = useState((): FillOwner => {
    const shown = createStore<ShownFill>(() => start);
    setFill = ({ fillGradient, ...fill }) => {
      // A patch without a gradient means that there is none now. The old one is taken out and the
      // state replaced as a whole, since merging would keep it.
      const { fillGradient: _, ...rest } = shown.getState();
      shown.setState({ ...rest, ...fill, ...(fillGradient && { fillGradient }) }, true);
    };
    return {
      shown,
      onChange(event) {
        events.push(event);
        // Start, commit and cancel are only recorded. Cancelling doesn't put the former fill back
        // here.
        if (event.phase === 'update') setFill(event.patch);
      },
    };
  });
  return <GradientEditor owner={owner} />;
}

/**
 * The last two digits are the opacity: hex 80 is 128 of 255, about 50 %.
 */
const layer = createLayer('rectangle', project, { fill: '#ff000080' });
const gradient = createDefaultGradient(layer, 'linear');
const phases = () => events.map(({ phase }) => phase).join(' ');
const lastFill = () => events.findLast((event) => event.phase === 'update')?.patch;

async function renderFill(changes: Partial<Layer> = {}) {
  const page = await render(<Owner start={{ ...layer, ...changes }} />);
  const number = (name: string) => page.getByRole('spinbutton', { name });
  return { page, number, type: page.getByRole('combobox', { name: 'Тип заливки' }) };
}

/** What a picker does while somebody drags through its colours. */
function pick(input: HTMLInputElement, color: string) {
  // React remembers the last value set on the input itself and ignores an input event that brings
  // no new one. The setter of the prototype gets past that memory.
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(input, color);
  input.dispatchEvent(new Event('input', { bubbles: true }));
}

test('a drag through the colours is one edit and keeps the opacity', async () => {
  const { page } = await renderFill();
  const picker = page.getByLabelText('Цвет заливки', { exact: true }).element() as HTMLInputElement;
  picker.focus();
  for (const color of ['#00ff00', '#00ee00', '#00dd00']) pick(picker, color);
  // The browser's own change event comes once, when the picker is done, and here it ends the edit.
  picker.dispatchEvent(new Event('change', { bubbles: true }));
  expect(phases()).toBe('start update update update commit');
  expect(new Set(events.map(({ id }) => id)).size).toBe(1);
  // The picker gives six digits only, so the 80 at the end has to come from the fill before.
  expect(lastFill()).toEqual({ fill: '#00dd0080' });
});

// Neither text is tried out at once: 250 is above the limit, and 100*2 isn't a number before the
// field has calculated it as 200. Both end at 100 %, an opacity of 1.
test.each(['250', '100*2'])('a number is tried out while it is typed, within its limits: %s', async (text) => {
  const { number } = await renderFill({ fillGradient: gradient });
  const opacity = number('Непрозрачность точки %');
  await userEvent.fill(opacity, text);
  // Focus alone sends nothing either: the start waits for the first real change.
  expect(events).toEqual([]);
  await userEvent.keyboard('{Enter}');
  expect(phases()).toBe('start update commit');
  expect(lastFill()?.fillGradient?.stops[0].opacity).toBe(1);
});

test('Escape takes a typed number back', async () => {
  const { number } = await renderFill();
  const opacity = number('Непрозрачность заливки %');
  await userEvent.fill(opacity, '20');
  await userEvent.keyboard('{Escape}');
  // 20 is within the limits, so it was already tried out, and the edit must end with a cancel
  // rather than a commit.
  expect(phases()).toBe('start update cancel');
});

test('a fill that somebody else changes ends the edit', async () => {
  const { number } = await renderFill();
  await userEvent.fill(number('Непрозрачность заливки %'), '20');
  setFill({ fill: '#0000ff40' });
  // Hex 40 is 64 of 255, about 25 %. The field shows it in place of the typed 20, so the typed
  // text is gone too.
  await expect.element(number('Непрозрачность заливки %')).toHaveValue('25');
  expect(phases()).toBe('start update cancel');
});

// Each row has the type to choose, the fill to start from and the patch expected. The last one
// starts from a transparent fill, which has no colour to give the first stop, so a default blue
// takes its place.
test.each<[string, Partial<Layer>, LayerFill]>([
  ['Сплошной цвет', { fillGradient: gradient }, { fill: '#ff000080' }],
  ['Без заливки', { fillGradient: gradient }, { fill: 'none' }],
  [
    'Линейный градиент',
    { fill: 'transparent' },
    {
      fill: '#008bff',
      fillGradient: {
        ...gradient,
        stops: [
          { offset: 0, color: '#008bff', opacity: 1 },
          { offset: 1, color: '#ffffff', opacity: 1 },
        ],
      },
    },
  ],
])('the type "%s" is one edit', async (name, changes, expected) => {
  const { type } = await renderFill(changes);
  await userEvent.selectOptions(type, name);
  expect(phases()).toBe('start update commit');
  expect(lastFill()).toEqual(expected);
});

test('a type that was left comes back as it was, unless the fill has changed since', async () => {
  // An offset of 0.7 tells the restored gradient from a newly made one, whose last stop is at 1.
  const before = { ...gradient, stops: [gradient.stops[0], { ...gradient.stops[1], offset: 0.7 }] };
  const { page, type } = await renderFill({ fillGradient: before });
  for (const name of ['Сплошной цвет', 'Без заливки', 'Линейный градиент']) await userEvent.selectOptions(type, name);
  expect(lastFill()?.fillGradient).toEqual(before);
  await userEvent.selectOptions(type, 'Сплошной цвет');
  // After this the remembered gradient no longer fits the fill, so the next one has to start with
  // the new green.
  pick(page.getByLabelText('Цвет заливки', { exact: true }).element() as HTMLInputElement, '#00ff00');
  await userEvent.selectOptions(type, 'Линейный градиент');
  expect(lastFill()?.fillGradient?.stops[0].color).toBe('#00ff00');
});

test('dragging a stop past another moves only this one', async () => {
  const { page, number } = await renderFill({ fillGradient: gradient });
  await userEvent.click(page.getByRole('button', { name: 'Добавить точку градиента' }));
  // Adding the point was an edit of its own, and its events would mix with those of the drag.
  events.length = 0;
  const slider = page.getByRole('slider').element() as HTMLInputElement;
  const point = (type: string) =>
    slider.dispatchEvent(new PointerEvent(type, { pointerId: 1, isPrimary: true, bubbles: true }));
  // The pointer's press and lift enclose the three changes, which is why they make a single edit.
  point('pointerdown');
  // Goes up to the last stop at 100 and back to 20. That stop must still be at 1 afterwards, and
  // the slider must still hold the point it began with.
  for (const place of ['80', '100', '20']) pick(slider, place);
  point('pointerup');
  expect(phases()).toBe('start update update update commit');
  await expect.element(number('Позиция точки %')).toHaveValue('20');
  expect(lastFill()?.fillGradient?.stops.map(({ offset }) => offset)).toEqual([0, 0.2, 1]);
});
