/*
 * Checks in a browser that `followScreenKeyboard` keeps dialogs and fields above a phone's
 * keyboard. A test puts a plain object in place of `visualViewport`, starts the follower, then
 * changes the object and sends `resize` by hand. The stub has to stand first, because the follower
 * reads `visualViewport` once, when it starts. Nothing ends a follower, so its listeners on the
 * window outlive the test, and each test leaves its stub at a height that counts as closed.
 */
import { useEffect, useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { ModalDialog } from '../pieces/ModalDialog';
import { followScreenKeyboard } from './followScreenKeyboard';
import { followShownPart } from './followShownPart';

afterEach(() => vi.unstubAllGlobals());

test('a dialog stands above the keyboard of a phone, and comes back down with it', async () => {
  // The real `visualViewport` has read-only fields; these can be set.
  const shown = Object.assign(new EventTarget(), { height: innerHeight, offsetTop: 0, scale: 1 });
  vi.stubGlobal('visualViewport', shown);
  followScreenKeyboard();
  const { getByRole } = await render(
    <ModalDialog title="Новая анимация" onClose={() => {}}>
      <div style={{ height: 2000 }} />
    </ModalDialog>,
  );
  // A rectangle measured in the middle of the opening animation would be that of a dialog still on
  // its way.
  for (const motion of getByRole('dialog').element().getAnimations()) motion.finish();
  const place = (changes: Partial<typeof shown>) => {
    Object.assign(shown, changes).dispatchEvent(new Event('resize'));
    return getByRole('dialog').element().getBoundingClientRect();
  };
  const before = place({});
  // This hides 40 px above and `innerHeight - 40 - (innerHeight - 300)` = 260 px below. The window
  // must be higher than 580 px, or no more than 280 px stay visible and the keyboard counts as
  // closed.
  const typing = place({ height: innerHeight - 300, offsetTop: 40 });
  expect(typing.bottom).toBeLessThanOrEqual(innerHeight - 260);
  expect(typing.top).toBeGreaterThanOrEqual(40);
  expect(place({ height: innerHeight, offsetTop: 0 }).height).toBe(before.height);
  // Half the height at scale 2 is a pinch, so nothing is set.
  expect(place({ height: innerHeight / 2, scale: 2 }).height).toBe(before.height);
  // 190 px are less than `leastRoom`, so the dialog keeps its size although much is hidden.
  expect(place({ height: 190, scale: 1 }).height).toBe(before.height);
});

test('the field that somebody taps at the end of a panel stands above the keyboard', async () => {
  const shown = Object.assign(new EventTarget(), { height: innerHeight, offsetTop: 0, scale: 1 });
  vi.stubGlobal('visualViewport', shown);
  followScreenKeyboard();
  const { getByRole } = await render(
    <div style={{ position: 'fixed', inset: '0 0 var(--hidden-bottom, 0)', overflowY: 'auto' }}>
      <div style={{ height: innerHeight - 40 }} />
      <input type="text" />
    </div>,
  );
  const field = getByRole('textbox').element() as HTMLElement;
  field.focus();
  const isSeen = () => field.getBoundingClientRect().bottom <= shown.height + 1;
  // The keyboard comes up, and then shows its words.
  for (const height of [innerHeight - 200, innerHeight - 260]) {
    Object.assign(shown, { height }).dispatchEvent(new Event('resize'));
    // The field is scrolled to two frames after a new height, so the answer can't be read at once.
    // The second height shows that a keyboard that grows scrolls again.
    await expect.poll(isSeen).toBe(true);
  }
  Object.assign(shown, { height: innerHeight }).dispatchEvent(new Event('resize'));
});

test('a field stands above the keyboard also in a panel that makes room a moment later', async () => {
  const shown = Object.assign(new EventTarget(), { height: innerHeight, offsetTop: 0, scale: 1 });
  vi.stubGlobal('visualViewport', shown);
  followScreenKeyboard();
  const { getByRole } = await render(<Panel />);
  const field = getByRole('textbox').element() as HTMLElement;
  field.focus();
  // Browsers tell of the keyboard as they do of scrolling, when a frame begins.
  const panel = field.parentElement as HTMLElement;
  panel.addEventListener(
    'scroll',
    () => Object.assign(shown, { height: innerHeight - 260 }).dispatchEvent(new Event('resize')),
    { once: true },
  );
  // The 100 px below the field let the panel scroll even at its full height. The `scroll` event
  // precedes the animation callbacks of its frame, so the follower's first callback still runs in
  // that frame, and only the second gives `Panel` time to render.
  panel.scrollTop = 90;
  await expect.poll(() => field.getBoundingClientRect().bottom).toBeLessThanOrEqual(innerHeight - 259);
  Object.assign(shown, { height: innerHeight }).dispatchEvent(new Event('resize'));
});

test('a page whose keyboard goes while a finger is down moves only after the click', async () => {
  const shown = Object.assign(new EventTarget(), { height: innerHeight, offsetTop: 0, scale: 1 });
  vi.stubGlobal('visualViewport', shown);
  followScreenKeyboard();
  const resize = (height: number) => Object.assign(shown, { height }).dispatchEvent(new Event('resize'));
  const hidden = () => document.documentElement.style.getPropertyValue('--hidden-bottom');
  resize(innerHeight - 300);
  expect(hidden()).toBe('300px');
  window.dispatchEvent(new PointerEvent('pointerdown', { pointerType: 'touch' }));
  resize(innerHeight);
  window.dispatchEvent(new PointerEvent('pointerup', { pointerType: 'touch' }));
  // The follower hears this click as well, but changes the page only in a timer of 0 ms, so the
  // old value still stands here.
  const atClick = new Promise((resolve) => window.addEventListener('click', () => resolve(hidden()), { once: true }));
  document.body.click();
  expect(await atClick).toBe('300px');
  await expect.poll(hidden).toBe('');
});

/** It is as high as what the phone shows of the page. */
function Panel() {
  const [height, setHeight] = useState(innerHeight);
  // The effect returns what `followShownPart` gives back, so the listening ends with the panel.
  useEffect(() => followShownPart(() => setHeight(visualViewport?.height ?? innerHeight)), []);
  return (
    <div style={{ position: 'fixed', inset: '0 0 auto', height, overflowY: 'auto' }}>
      <div style={{ height: innerHeight - 40 }} />
      <input type="text" />
      <div style={{ height: 100 }} />
    </div>
  );
}
