/*
 * Types into NumberField, and in two tables also into ColorField, with the browser's own keys,
 * input methods and touches, and checks what is handed over and what the field shows. One mock
 * takes what is handed over, so tests that read its calls clear it first. The value belongs to the
 * owner: unless a test rerenders with another one, the field falls back to it after an edit.
 * Several tests also listen on the window, as an editor does, to see which keys the field lets
 * through.
 */
import { flushSync } from 'react-dom';
import { expect, test, vi } from 'vitest';
import { cdp, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { isKeyOfText } from '../isKeyOfText';
import { ColorField } from './ColorField';
import { NumberField } from './NumberField';
import { handOverTyped } from './selectOnEntry';

/**
 * It serves as onCommit, as a preview handler and inside whenEmpty, so a row of a table can expect
 * its calls whichever way they came.
 */
const typed = vi.fn();
const width = { label: 'Ширина', value: 5, onCommit: typed };

// A row holds the name, the extra props, the typed text and the expected calls. Arrow keys only
// change the text here, and Enter hands over the result once: with a step of 0.1, "7,5" goes to
// 7.6 and 7.7 and gives one call. With a lower limit of 0.1, 2 goes to 1 and then to 0.1 instead
// of 0. Twice 1/30 is 0.0666…, handed over as 0.067, and 3*9.5 is 28.5, which the limit cuts to
// 20.
test.each([
  ['is handed over when the field is left', {}, '7.5', [[7.5]]],
  ['may have a comma', {}, '45,5', [[45.5]]],
  ['is stepped by the arrow keys', { step: 0.1 }, '7,5{ArrowUp}{ArrowUp}', [[7.7]]],
  ['is stepped ten times as far with Shift', { max: 20 }, '7{Shift>}{ArrowUp}{/Shift}{ArrowUp}', [[18]]],
  ['is stepped by whole numbers above a lower limit of 0.1', { min: 0.1 }, '120{ArrowUp}', [[121]]],
  ['isn’t stepped below that', { min: 0.1 }, '2{ArrowDown}{ArrowDown}', [[0.1]]],
  ['is stepped by frames, without all of their decimals', { step: 1 / 30 }, '0{ArrowUp}{ArrowUp}', [[0.067]]],
  ['is kept above the lower limit', { min: 0 }, '-3', [[0]]],
  ['is kept below the upper limit', { max: 100 }, '999', [[100]]],
  ['that is the value already changes nothing', {}, '5.0', []],
  ['that is no number changes nothing', {}, '-', []],
  ['may come from a Japanese keyboard', {}, 'ー４５。５', [[-45.5]]],
  ['may calculate', {}, '100+40', [[140]]],
  ['that calculates is kept within the limits', { max: 20 }, '3*9,5', [[20]]],
  ['that calculates is stepped from its result', {}, '100/2{ArrowUp}', [[51]]],
  ['that divides by nothing changes nothing', {}, '100/0', []],
  ['that is empty changes nothing', {}, '', []],
  ['that is empty may stand for a number', { whenEmpty: 1 }, '', [[1]]],
  ['that is no number isn’t taken for an empty one', { whenEmpty: 1 }, '-', []],
  ['that is empty may do something else', { whenEmpty: () => typed('nothing') }, '', [['nothing']]],
  ['must differ visibly', {}, '5.000000001', []],
])('a typed text %s', async (_, limits, text, calls) => {
  typed.mockClear();
  const page = await render(<NumberField {...width} {...limits} />);
  const input = page.getByRole('spinbutton');
  await userEvent.clear(input);
  await userEvent.type(input, `${text}{Enter}`);
  expect(typed.mock.calls).toEqual(calls);
  // The owner never took the new number over, so the field shows 5 again. The focus must stay on
  // the input or on something around it and not fall back to the body.
  await expect.element(input).toHaveValue('5');
  expect(document.activeElement?.contains(input.element())).toBe(true);
  expect(document.activeElement).not.toBe(document.body);
});

test('a number that an input method composes has its comma, too', async () => {
  typed.mockClear();
  const page = await render(<NumberField {...width} />);
  await userEvent.clear(page.getByRole('spinbutton'));
  // An input method replaces its whole composition each time. The comma arrives inside it and not
  // as a key, so handling keys alone would miss it. The digit afterwards is an ordinary key, and
  // "4,51" gives 4.51.
  for (const text of ['4', '4,', '4,5'])
    await cdp().send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await cdp().send('Input.insertText', { text: '4,5' });
  await userEvent.keyboard('1{Enter}');
  expect(typed.mock.calls).toEqual([[4.51]]);
});

// The field shows 33.333 for 33.33333. If Enter handed over the text without an edit, the other
// decimals would be lost. The window must hear neither Enter nor Escape, since the field uses both
// itself.
test('a visit without an edit and an edit ended by Escape keep all decimals of the value', async () => {
  typed.mockClear();
  const pressed = vi.fn();
  window.addEventListener('keydown', pressed);
  const page = await render(<NumberField {...width} value={33.33333} />);
  const input = page.getByRole('spinbutton');
  await expect.element(input).toHaveValue('33.333');
  await userEvent.click(input);
  await userEvent.keyboard('{Enter}');
  await userEvent.fill(input, '12+1');
  await userEvent.keyboard('{Escape}');
  await expect.element(input).toHaveValue('33.333');
  expect(typed).not.toHaveBeenCalled();
  expect(pressed).not.toHaveBeenCalled();
  window.removeEventListener('keydown', pressed);
});

test.each([
  ['a number', <NumberField key="number" {...width} />, 'Ширина'],
  ['a colour', <ColorField key="color" label="Цвет" value="#ff0000" onPreview={() => {}} />, 'Цвет HEX'],
] as const)('an editor hears of its own keys while %s is typed, and of no letters', async (_, field, label) => {
  const pressed: string[] = [];
  const listening = new AbortController();
  const hear = (event: KeyboardEvent) => {
    pressed.push(event.key);
    // Keeps the browser from acting on Ctrl+S and Ctrl+minus itself.
    event.preventDefault();
  };
  // The controller serves as the options, because its signal is the one property that matters
  // there. Aborting it removes the listener.
  window.addEventListener('keydown', hear, listening);
  const page = await render(field);
  await userEvent.click(page.getByLabelText(label));
  await userEvent.keyboard('1{Delete}{Control>}s-{/Control}');
  // The digit and Delete edit the text and stay in the field. The keys with Control are the
  // editor's.
  expect(pressed).toEqual(['Control', 's', '-']);
  listening.abort();
});

test('on phones, whose own input offers a minus, a comma counts as well', async () => {
  typed.mockClear();
  // Each media query matches now, so the field takes the input that it has for phones.
  const isCoarse = vi.spyOn(window, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
  const page = await render(<NumberField {...width} />);
  const input = page.getByRole('spinbutton');
  await expect.element(input).toHaveAttribute('type', 'number');
  await userEvent.clear(input);
  await userEvent.type(input, '-45,5{Enter}');
  expect(typed).toHaveBeenCalledExactlyOnceWith(-45.5);
  isCoarse.mockRestore();
});

// A row holds the field, the typed text and what the field showed before. The colour is given in
// small letters and shown in capitals.
test.each([
  ['a number', <NumberField key="number" {...width} />, '12', '5'],
  ['a colour', <ColorField key="color" label="Цвет" value="#ff0000" onPreview={typed} />, '#00F', '#FF0000'],
] as const)(
  'undo first brings back %s that is typed over, and then is the editor’s',
  async (_, field, text, before) => {
    typed.mockClear();
    const undone: boolean[] = [];
    const listening = new AbortController();
    // Notes an undo only if isKeyOfText doesn't count it as the text's own, that is, if the editor
    // would act on it.
    window.addEventListener('keydown', (event) => event.key === 'z' && undone.push(!isKeyOfText(event)), listening);
    const page = await render(field);
    const input = page.getByRole(text === '12' ? 'spinbutton' : 'textbox').last();
    await userEvent.click(input);
    await userEvent.keyboard(text);
    await expect.element(input).toHaveValue(text);
    await userEvent.keyboard('{Control>}z{/Control}');
    await expect.element(input).toHaveValue(before);
    expect(undone).toEqual([]);
    // The text is back already, so this undo goes to the editor. Enter then finds nothing edited
    // and hands nothing over.
    await userEvent.keyboard('{Control>}z{/Control}{Enter}');
    expect([undone, typed.mock.calls]).toEqual([[true], []]);
    listening.abort();
  },
);

test('a number whose arrow keys count at once stands in the field until what became of it shows', async () => {
  typed.mockClear();
  // Only these two timers are faked, so that the test decides when the field stops waiting for its
  // owner.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const takeBack = vi.fn();
  const undone: boolean[] = [];
  const listening = new AbortController();
  window.addEventListener('keydown', (event) => event.key === 'z' && undone.push(!isKeyOfText(event)), listening);
  // With onTakeBack each arrow key hands its number over at once instead of waiting for Enter.
  const field = (value: number) => <NumberField {...width} value={value} onTakeBack={takeBack} />;
  const page = await render(field(5));
  const input = page.getByRole('spinbutton');
  await userEvent.click(input);
  // Its owner draws the field anew only after a few of them.
  await userEvent.keyboard('{ArrowUp}{ArrowUp}{ArrowDown}{ArrowDown}{ArrowUp}{Control>}z{/Control}');
  // The value is still 5 in the props all the while, so each step must start from what the field
  // shows: 6, 7, 6, 5, 6. Undo goes to the editor at once, because the steps have been handed over
  // already.
  expect([typed.mock.calls.flat(), undone]).toEqual([[6, 7, 6, 5, 6], [true]]);
  expect(input.element()).toHaveValue('6');
  await page.rerender(field(6));
  await userEvent.keyboard('{ArrowUp}');
  // The layer had no room for all of it, and then for nothing more.
  await page.rerender(field(6.5));
  expect(input.element()).toHaveValue('6.5');
  // This asks for 7.5, but the owner keeps 6.5 and has nothing new to draw. Only the timer can
  // bring the field back to the true value.
  await userEvent.keyboard('{ArrowUp}');
  // flushSync puts what the timer changes into the page before the next line reads it.
  flushSync(() => vi.advanceTimersByTime(300));
  expect(input.element()).toHaveValue('6.5');
  await userEvent.keyboard('9{Escape}');
  // Seven steps were handed over: five, then one before and one after the owner's 6.5. The 9
  // wasn't, and Escape takes the steps of this visit back with one call.
  expect([typed.mock.calls.length, takeBack.mock.calls.length]).toEqual([7, 1]);
  await userEvent.click(input);
  // Nothing was stepped during this visit, so Escape has nothing to take back.
  await userEvent.keyboard('{Escape}');
  expect(takeBack).toHaveBeenCalledOnce();
  listening.abort();
  vi.useRealTimers();
});

test('a press on the name of a number chooses it, and not the button before it', async () => {
  const press = vi.fn();
  const icon = (
    <button type="button" onClick={press}>
      ◇
    </button>
  );
  const page = await render(<NumberField {...width} caption="W" icon={icon} />);
  await userEvent.click(page.getByText('W', { exact: true }));
  const input = page.getByRole('spinbutton', { name: 'Ширина' });
  await expect.element(input).toHaveFocus();
  // Without the focus, the next check can only pass if the tap itself brings it back.
  input.element().blur();
  const { left, top, height } = page.getByText('W', { exact: true }).element().getBoundingClientRect();
  // The tap lands 1 pixel inside the caption while the fingertip has a radius of 14, so it also
  // touches the button before it. The caption must win.
  await tap(left + 1, top + height / 2);
  await expect.element(input).toHaveFocus();
  await userEvent.click(page.getByRole('button'));
  expect(press).toHaveBeenCalledOnce();
});

/** A fingertip on the page. The tests run in a frame that may be scaled down. */
async function tap(x: number, y: number) {
  // Touches are given in the coordinates of the outer page. A frame drawn 640 wide with an inner
  // width of 1280 has a scale of 0.5, so x = 100 becomes its left edge plus 50. Without a frame
  // the scale is 1.
  const frame = window.frameElement?.getBoundingClientRect() ?? { left: 0, top: 0, width: innerWidth };
  const scale = frame.width / innerWidth;
  const fingertip = { x: frame.left + x * scale, y: frame.top + y * scale, radiusX: 14, radiusY: 14 };
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [fingertip] });
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

// A value of null stands for layers that differ. Even the Enter at the end must hand nothing over.
test('where layers differ, the arrow keys have nothing to step from', async () => {
  typed.mockClear();
  const page = await render(<NumberField {...width} value={null} />);
  await userEvent.click(page.getByRole('spinbutton'));
  await userEvent.keyboard('{ArrowUp}{Shift>}{ArrowDown}{/Shift}{Enter}');
  expect(typed).not.toHaveBeenCalled();
});

test('what was saved while it was typed can be undone there, and the next digit replaces what shows then', async () => {
  typed.mockClear();
  const page = await render(<NumberField {...width} />);
  const input = page.getByRole('spinbutton');
  await userEvent.click(input);
  await userEvent.keyboard('30');
  // Hands the 30 over while the field keeps the focus, as a save in the middle of typing does.
  handOverTyped(input.element() as HTMLElement);
  // The owner first takes the 30 over and then goes back to 5, as after an undo. The field must
  // follow although it still has the focus, and the 7 must replace the 5 instead of making 57.
  for (const value of [30, 5]) await page.rerender(<NumberField {...width} value={value} />);
  await expect.element(input).toHaveValue('5');
  await userEvent.keyboard('7{Enter}');
  expect(typed.mock.calls).toEqual([[30], [7]]);
});

// Nothing has been typed when the value changes, so there is no edit to protect. The 7 gives 7 and
// not 887, which shows that the new text is chosen as a whole.
test('a number that changes while its field is only visited shows at once, and the next digit replaces it', async () => {
  typed.mockClear();
  const page = await render(<NumberField {...width} />);
  const input = page.getByRole('spinbutton');
  await userEvent.click(input);
  await page.rerender(<NumberField {...width} value={88} />);
  await expect.element(input).toHaveValue('88');
  await userEvent.keyboard('7{Enter}');
  expect(typed.mock.calls).toEqual([[7]]);
});
