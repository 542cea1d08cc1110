/*
 * Checks in a real page what the shell is told about a screen, and which of its commands reach the
 * page. One mock, `updateChrome`, stands for the shell's ear: tests read its last call through
 * `reported` and count its calls to prove that nothing was sent twice. `send` answers with the
 * scope of that last report, so a report has to come before a command. The bridge lives on
 * `window` and is removed after each test, while the mock is cleared before each.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { Button } from '../../pieces/Button';
import { ModalDialog } from '../../pieces/ModalDialog';
import { defaultChromeState, type NativeChromeState } from './NativeChromeState';
import { NativeSearchAnchor } from './NativeFrameAnchor';
import { useNativeChrome } from './useNativeChrome';

const updateChrome = vi.fn<(state: NativeChromeState) => void>();
const reported = () => updateChrome.mock.lastCall?.[0];

/**
 * Each call installs a new bridge object around the same mock, so a second call looks like a shell
 * that was loaded again while the count of reports goes on.
 */
function startShell(capabilities = {}) {
  const bridge = { platform: 'ios', capabilities: { nativeChrome: 1, ...capabilities }, updateChrome };
  Object.assign(window, { BrindlarcNative: bridge });
}

/**
 * The scope is read at the time of sending, so the event matches the newest report. `detail` is
 * spread last and could replace either field.
 */
function send(event: string, detail: object) {
  window.dispatchEvent(new CustomEvent(event, { detail: { version: 1, scopeID: reported()?.scopeID, ...detail } }));
}

/**
 * Lets work that waits for a display frame, as that of `watchLayout` does, come to its end before
 * a test counts the calls.
 */
async function showFrames() {
  for (let frame = 0; frame < 4; frame++) await new Promise(requestAnimationFrame);
}

beforeEach(() => updateChrome.mockClear());
afterEach(() => Reflect.deleteProperty(window, 'BrindlarcNative'));

/**
 * State and default callback are new objects on each render, so a report can't be held back by
 * comparing identities alone.
 */
function Screen({ active = true, title = 'Frestovane', onAction = () => {} }) {
  const state = { ...defaultChromeState, screen: 'home', page: 'home', title } as const;
  return <p>{useNativeChrome(active, state, onAction) ? 'Панели оболочки' : 'Свои панели'}</p>;
}

test('the shell hears of a screen once for each change', async () => {
  startShell();
  const { rerender } = await render(<Screen />);
  // A new callback, a new element and a scroll leave the content of the report as it was, so the
  // count stays at one.
  await rerender(<Screen onAction={vi.fn()} />);
  document.body.append(document.createElement('p'));
  window.dispatchEvent(new Event('scroll'));
  await showFrames();
  expect(updateChrome).toHaveBeenCalledOnce();

  // The title is cut by whole characters: a star takes two UTF-16 units, so 120 stars are 240
  // units, and none is split in half.
  await rerender(<Screen title={'🌟'.repeat(130)} />);
  expect(reported()?.title).toBe('🌟'.repeat(120));
  // The dialog is rendered apart from the screen, which isn't told of it. Its report is the third,
  // after the first one and the new title.
  await render(
    <ModalDialog title="Проект" onClose={() => {}}>
      Текст
    </ModalDialog>,
  );
  await expect.poll(reported).toMatchObject({ modalOpen: true });
  expect(updateChrome).toHaveBeenCalledTimes(3);
});

test('only the active screen reports and follows commands, and it reports anew', async () => {
  startShell();
  const onAction = vi.fn();
  const { rerender } = await render(<Screen onAction={onAction} />);
  send('brindlarc-chrome-action', { action: 'page.settings' });
  expect(onAction).toHaveBeenCalledExactlyOnceWith('page.settings');
  // The title changes too, so a report from the inactive screen would show in the count.
  await rerender(<Screen onAction={onAction} active={false} title="Другой" />);
  send('brindlarc-chrome-action', { action: 'page.settings' });
  await showFrames();
  expect(onAction).toHaveBeenCalledOnce();
  expect(updateChrome).toHaveBeenCalledOnce();
  // The state equals the one reported first, yet becoming active again must send it once more.
  await rerender(<Screen onAction={onAction} />);
  expect(updateChrome).toHaveBeenCalledTimes(2);
});

test('a shell that comes late, or anew, gets the report too', async () => {
  const screen = await render(<Screen />);
  await expect.element(screen.getByText('Свои панели')).toBeVisible();
  // Installing the bridge alone changes nothing on the page; the ready event makes the hook look
  // again.
  startShell();
  window.dispatchEvent(new Event('brindlarc-native-ready'));
  await expect.element(screen.getByText('Панели оболочки')).toBeVisible();
  expect(updateChrome).toHaveBeenCalledOnce();
  window.dispatchEvent(new Event('brindlarc-native-ready'));
  expect(updateChrome).toHaveBeenCalledOnce();
  // `isNative` stays true here, so the hook's effect doesn't run again. The second report comes
  // from the reporter, which has to tell the new bridge from the old.
  startShell();
  window.dispatchEvent(new Event('brindlarc-native-ready'));
  expect(updateChrome).toHaveBeenCalledTimes(2);
});

test('the shell gets the buttons that can be seen, and gives them back', async () => {
  startShell({ contentButtons: 1 });
  const onClick = vi.fn();
  // The first two buttons are to be reported. The others are left out for their quiet kind, for
  // being hidden, for lying far below the window, or for being clipped to a height of 10.
  const page = (dialog: boolean, active = true) => (
    <>
      <Screen active={active} />
      <Button kind="main" onClick={onClick}>
        <svg>
          <title>Плюс</title>
        </svg>
        Создать <b>проект</b>
        <small>512 × 512</small>
      </Button>
      <Button disabled aria-label="Импорт" tabIndex={0} />
      <Button kind="quiet">Тихая</Button>
      <Button style={{ visibility: 'hidden' }}>Скрытая</Button>
      <Button style={{ position: 'absolute', top: 5000 }}>Далёкая</Button>
      <div style={{ overflow: 'hidden', height: 10 }}>
        <Button>Обрезанная</Button>
      </div>
      {dialog && (
        <ModalDialog title="Проект" onClose={() => {}}>
          <Button>Готово</Button>
        </ModalDialog>
      )}
    </>
  );
  const { container, rerender } = await render(page(false));
  const [create, load] = container.querySelectorAll('button');
  // An array must match in length as well, which proves that the other buttons are missing. The
  // label joins the texts with single spaces and skips the title of the icon.
  expect(reported()?.contentButtons).toMatchObject([
    { label: 'Создать проект 512 × 512', disabled: false, prominent: true, modal: false },
    { label: 'Импорт', disabled: true, prominent: false },
  ]);
  // While the shell draws a copy, the page's own button is out of reach for screen readers and the
  // Tab key.
  expect(create.getAttribute('aria-hidden')).toBe('true');
  expect(load.tabIndex).toBe(-1);
  const id = reported()?.contentButtons?.[0].id;
  send('brindlarc-content-action', { id });
  expect(onClick).toHaveBeenCalledOnce();

  // An open dialog takes the place of the page's buttons in the report, and these get their
  // attributes back. The id kept from before must then click nothing, so the count stays at one.
  await rerender(page(true));
  await expect.poll(() => reported()?.contentButtons).toMatchObject([{ label: 'Готово', modal: true }]);
  expect(create.hasAttribute('aria-hidden')).toBe(false);
  send('brindlarc-content-action', { id });
  expect(onClick).toHaveBeenCalledOnce();

  await rerender(page(false));
  await expect.poll(() => load.tabIndex).toBe(-1);
  // The button had `tabIndex` 0 before it was taken over, and that value has to return as soon as
  // the screen is inactive.
  await rerender(page(false, false));
  expect(load.tabIndex).toBe(0);
});

test('an anchor tells where the shell’s control belongs, and when its place is gone', async () => {
  const onFrame = vi.fn();
  const page = (left: number) => (
    <div style={{ position: 'fixed', left, top: 8, width: 100.256 }}>
      <NativeSearchAnchor onFrame={onFrame} />
    </div>
  );
  const { rerender, unmount } = await render(page(10));
  // The wrapper sets no height, so 28 is the anchor's own. The width of 100.256 arrives as 100.25.
  expect(onFrame).toHaveBeenCalledExactlyOnceWith({ x: 10, y: 8, width: 100.25, height: 28 });
  // The move changes the place but not the size. Together with the resize event it may bring just
  // one further call.
  await rerender(page(30));
  window.dispatchEvent(new Event('resize'));
  await showFrames();
  expect(onFrame).toHaveBeenCalledTimes(2);
  expect(onFrame).toHaveBeenLastCalledWith(expect.objectContaining({ x: 30 }));
  await unmount();
  expect(onFrame).toHaveBeenLastCalledWith(null);
});
