/*
 * Double-clicks controls that close, open, shrink or move something, and checks that the second
 * half reaches nothing it wasn't meant for. Mocks count the presses that get through. A later
 * single press that does count shows that the silence before it came from the watcher, not from a
 * button out of reach. The watcher is started once, and the press it remembers outlives each test.
 */
import { type ReactNode, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Menu, MenuItem } from './Menu';
import { ModalDialog } from './ModalDialog';
import { watchDoublePresses } from './watchDoublePresses';

watchDoublePresses();

/** A page that is one large button, and on it what is open. */
function Page({ onPress, children }: { onPress(): void; children(close: () => void): ReactNode }) {
  const [isOpen, setOpen] = useState(true);
  // Click and double click both report to `onPress`, so either one getting through is counted.
  // Without a position of its own the wrapper would be painted beneath the fixed button.
  return (
    <>
      <button type="button" style={{ position: 'fixed', inset: 0 }} onClick={onPress} onDoubleClick={onPress}>
        Проект
      </button>
      {isOpen && <div style={{ position: 'relative' }}>{children(() => setOpen(false))}</div>}
    </>
  );
}

test.each<[string, (close: () => void) => ReactNode]>([
  [
    'a dialog',
    (close) => (
      <ModalDialog title="Удалить?" onClose={close}>
        <button type="button" onClick={close}>
          Удалить
        </button>
      </ModalDialog>
    ),
  ],
  [
    'a menu',
    (close) => (
      <Menu label="Проект" onClose={close}>
        <MenuItem onClick={close}>Удалить</MenuItem>
      </Menu>
    ),
  ],
])('a double click on what closes %s presses nothing below it', async (_, children) => {
  const onPress = vi.fn();
  const screen = await render(<Page onPress={onPress}>{children}</Page>);
  // Without `exact` the text would also match the dialog's title, "Удалить?".
  await userEvent.dblClick(screen.getByText('Удалить', { exact: true }));
  await expect.element(screen.getByText('Удалить', { exact: true })).not.toBeInTheDocument();
  expect(onPress).not.toHaveBeenCalled();
  await userEvent.click(screen.getByText('Проект'));
  expect(onPress).toHaveBeenCalledOnce();
});

test('on a slow device, who presses again because nothing has happened yet presses nothing below', async () => {
  const onPress = vi.fn();
  const screen = await render(
    <Page onPress={onPress}>
      {(close) => (
        <ModalDialog title="Фигуры" onClose={close}>
          <button type="button" onClick={close}>
            Звезда
          </button>
        </ModalDialog>
      )}
    </Page>,
  );
  // Both presses get the same point, 50/50, so the watcher sees one place although the controls
  // lie apart.
  const press = (text: string) => {
    const target = screen.getByText(text, { exact: true }).element();
    for (const type of ['pointerdown', 'click'])
      target.dispatchEvent(new PointerEvent(type, { bubbles: true, cancelable: true, clientX: 50, clientY: 50 }));
  };
  press('Звезда');
  // The dialog is gone, but no frame has shown that.
  await Promise.resolve();
  const began = performance.now();
  // Blocks the thread instead of awaiting a timer, which would let a frame through and end the
  // wait for an answer. 600 ms is past the 500 of a double click, so the second press is held back
  // only because `answeredAt` is still infinite.
  while (performance.now() < began + 600);
  press('Проект');
  expect(onPress).not.toHaveBeenCalled();
  await new Promise((resolve) => setTimeout(resolve, 700));
  press('Проект');
  expect(onPress).toHaveBeenCalledOnce();
});

function Opener() {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Создать
      </button>
      {isOpen && (
        <ModalDialog title="Новый проект" onClose={() => setOpen(false)}>
          Размер
        </ModalDialog>
      )}
    </>
  );
}

test('a double click on what opens a dialog leaves it open', async () => {
  const screen = await render(<Opener />);
  // The first half opens the dialog, so the second finds another surface on top than the first did
  // and is swallowed.
  await userEvent.dblClick(screen.getByText('Создать'));
  await expect.element(screen.getByRole('dialog')).toBeVisible();
});

/** Sending folds away what has been filled in. */
function Request({ onClose, staysTall }: { onClose(): void; staysTall: boolean }) {
  const [isSent, setSent] = useState(false);
  return (
    <ModalDialog title="Запрос" onClose={onClose} isWaiting={staysTall && isSent}>
      {!isSent && <div style={{ height: 300 }} />}
      <button type="button" style={{ marginTop: 'auto' }} onClick={() => setSent(true)}>
        Отправить
      </button>
    </ModalDialog>
  );
}

test('a dialog that shrinks under a double click stays open', async () => {
  const onClose = vi.fn();
  await page.viewport(1000, 800);
  const screen = await render(<Request onClose={onClose} staysTall={false} />);
  // Without the 300 px block the dialog is smaller, and the pointer may now be beside it. A second
  // half there is swallowed at any distance from the first, as long as the same dialog is on top.
  await userEvent.dblClick(screen.getByText('Отправить'));
  expect(onClose).not.toHaveBeenCalled();
});

test('while a dialog waits, what was pressed in it keeps its place', async () => {
  await page.viewport(1000, 800);
  const screen = await render(<Request onClose={() => {}} staysTall />);
  const button = screen.getByText('Отправить');
  // An opening animation that still runs would shift the box measured next.
  await Promise.all(document.getAnimations().map(({ finished }) => finished));
  const { top } = button.element().getBoundingClientRect();
  await userEvent.click(button);
  expect(button.element().getBoundingClientRect().top).toBeCloseTo(top, 0);
});

/** The upper row goes to the bottom when it is pressed. */
function Rows({ onPress }: { onPress(): void }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <div style={{ display: 'flex', flexDirection: isOpen ? 'column-reverse' : 'column' }}>
      <button type="button" onClick={() => setOpen(true)}>
        Слой
      </button>
      <button type="button" onClick={onPress} onDoubleClick={onPress}>
        Позиция
      </button>
    </div>
  );
}

test('a double click on a row that moves away presses nothing that takes its place', async () => {
  const onPress = vi.fn();
  const screen = await render(<Rows onPress={onPress} />);
  await userEvent.dblClick(screen.getByText('Слой'));
  expect(onPress).not.toHaveBeenCalled();
  // "Позиция" now lies where "Слой" was pressed, and a swallowed press doesn't replace the
  // remembered one. A click before the 500 ms are over would still pass for the second half.
  await new Promise((resolve) => setTimeout(resolve, 700));
  await userEvent.click(screen.getByText('Позиция'));
  expect(onPress).toHaveBeenCalledOnce();
});

test('a button is pressed right after its neighbour, also where that can be pressed beside itself', async () => {
  const onPress = vi.fn();
  const screen = await render(
    <div style={{ display: 'flex', gap: 8 }}>
      <button type="button" aria-label="Назад" style={{ position: 'relative', width: 20, padding: 0, border: 0 }}>
        <span data-testid="around" style={{ position: 'absolute', inset: '0 -8px' }} />
      </button>
      <button type="button" onClick={onPress}>
        Дальше
      </button>
    </div>,
  );
  // The span reaches from -8 to 28 beside a button 20 px wide, so x = 34 in it is 26 from the
  // button's left edge: outside its box, yet a press on it. The next click is only a few pixels
  // away, on another control. It counts because the middle of the first button, at 10, is still
  // inside its box; judged by the pressed point, the button would seem to have moved.
  await userEvent.click(screen.getByTestId('around'), { position: { x: 34, y: 4 } });
  await userEvent.click(screen.getByText('Дальше'), { position: { x: 1, y: 4 } });
  expect(onPress).toHaveBeenCalledOnce();
});
