/*
 * Checks when ColorField reports a colour and when it reports being done, for the browser's picker
 * and for the typed HEX field. pickColors replays a picker session with fake timers and collects
 * previews and “done” in one list, so their order is checked too.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { openOnMac } from '../testing/openOnMac';
import { ColorField } from './ColorField';

/** Sends what browsers do for three colours on the way. */
async function pickColors(hasFocus: boolean, changes: 'each' | 'last') {
  vi.useFakeTimers();
  const told: string[] = [];
  const field = (
    <ColorField label="Цвет" value="#000000" onPreview={(color) => told.push(color)} onDone={() => told.push('done')} />
  );
  const page = await render(field);
  const picker = page.getByLabelText('Цвет', { exact: true }).element() as HTMLInputElement;
  if (hasFocus) picker.focus();
  const colors = ['#111111', '#222222', '#333333'];
  for (const color of colors) {
    picker.value = color;
    // React ignores what it takes for its own.
    (picker as { _valueTracker?: { setValue(value: string): void } })._valueTracker?.setValue('');
    // The tracked value was just emptied, so React sees a difference and passes this event on to
    // onChange.
    picker.dispatchEvent(new Event('input', { bubbles: true }));
    // Either every colour is followed by a change event, or just the third, as when the picker
    // closes.
    if (changes === 'each' || color === colors[2]) picker.dispatchEvent(new Event('change', { bubbles: true }));
    // A pause of 200 ms must not yet count as a rest: the Safari test expects no “done” among the
    // colours.
    vi.advanceTimersByTime(200);
  }
  return { told, colors, page };
}

test('a colour is done as soon as the picker is closed, where the browser tells it', async () => {
  const { told, colors } = await pickColors(true, 'last');
  expect(told).toEqual([...colors, 'done']);
});

test.each<[string, (page: Awaited<ReturnType<typeof render>>) => unknown]>([
  ['after a rest', () => vi.advanceTimersByTime(400)],
  ['with the next press elsewhere', () => document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }))],
  ['with the next key', () => document.body.dispatchEvent(new KeyboardEvent('keydown', { bubbles: true }))],
  ['when its field goes', (page) => page.unmount()],
])('Safari tells of each colour as if it were the last: it is done %s, and only once', async (_, goOn) => {
  openOnMac('Safari');
  // Runs with and without the focus in the input, so that being done can't depend on losing the
  // focus.
  for (const hasFocus of [false, true]) {
    const { told, colors, page } = await pickColors(hasFocus, 'each');
    expect(told).toEqual(colors);
    await goOn(page);
    // Gives a timer that is still pending the time to add a second “done”, which would fail the
    // next line.
    vi.advanceTimersByTime(2000);
    expect(told).toEqual([...colors, 'done']);
    await page.unmount();
  }
});

test('Escape drops a typed colour and leaves the field, so that the next keys don’t write there', async () => {
  const told: string[] = [];
  const page = await render(<ColorField label="Цвет" value="#000000" onPreview={(color) => told.push(color)} />);
  const field = page.getByLabelText('Цвет HEX');
  await userEvent.click(field);
  await userEvent.keyboard('ff0000{Escape}{Delete}');
  // Delete comes after Escape and must not reach the field. Any colour told would make this list
  // longer than the two expected values.
  expect([document.activeElement, (field.element() as HTMLInputElement).value, ...told]).toEqual([
    document.body,
    '#000000',
  ]);
});

test.each([
  ['1a2b3c', '#1a2b3c'],
  [' #FFF ', '#ffffff'],
  ['rgb(26, 43, 60)', '#1a2b3c'],
  ['rgba(26 43 60 / 50%)', '#1a2b3c'],
  ['1a2b3', undefined],
  ['no colour', undefined],
])('of “%s” the field makes %s', async (text, color) => {
  const told: string[] = [];
  const page = await render(<ColorField label="Цвет" value="#000000" onPreview={(each) => told.push(each)} />);
  await userEvent.fill(page.getByLabelText('Цвет HEX'), text);
  await userEvent.keyboard('{Enter}');
  // An undefined colour becomes an empty list, so text that can't be read must report nothing. In
  // the rgb rows 26, 43 and 60 are 1a, 2b and 3c, and the opacity is dropped.
  expect(told).toEqual([color ?? []].flat());
});
