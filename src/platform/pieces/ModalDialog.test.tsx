/*
 * Renders ModalDialog in a real browser and checks how it takes keys, presses, touches and focus,
 * and where its parts lie on small windows. Small components such as Shapes and Question hold the
 * open state, so that a press can really open or close a dialog. Some presses are events made by
 * hand, which reach their element whatever covers it; others go through the browser's own input,
 * where what lies on top counts. Tests that measure places wait for the running animations first.
 */
import { useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { expect, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Button } from './Button';
import { ErrorLine } from './ErrorLine';
import { DialogActions, ModalDialog } from './ModalDialog';
import { watchDoublePresses } from './watchDoublePresses';

test('where no graphics card would blur the page behind a dialog, it stays sharp', async () => {
  // A canvas that gives no context stands for a browser without a graphics card. The spy must be
  // in place before the dialog is rendered.
  const getContext = vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(null);
  const { container } = await render(
    <ModalDialog title="" onClose={() => {}}>
      Открыт
    </ModalDialog>,
  );
  // The first child of the container is the backdrop, and its ::before is the layer that would
  // blur.
  expect(getComputedStyle(container.children[0], '::before').backdropFilter).toBe('none');
  getContext.mockRestore();
});

// Both dialogs are open at once, and the later one in the page counts as the upper.
test('only the topmost dialog reacts to keys, and the focus comes back at the end', async () => {
  const [closeLower, closeUpper] = [vi.fn(), vi.fn()];
  const opener = document.body.appendChild(document.createElement('button'));
  // The opener needs the focus before the dialogs mount, or there would be nothing to give it back
  // to.
  opener.focus();
  const screen = await render(
    <>
      <ModalDialog title="Ниже" onClose={closeLower}>
        <button type="button">Ниже</button>
      </ModalDialog>
      <ModalDialog title="Выше" onClose={closeUpper}>
        <button type="button">Первая</button>
        <button type="button" hidden>
          Скрытая
        </button>
      </ModalDialog>
    </>,
  );
  await userEvent.keyboard('{Escape}');
  expect(closeUpper).toHaveBeenCalledOnce();
  expect(closeLower).not.toHaveBeenCalled();

  const visited: (string | null | undefined)[] = [];
  // Two buttons can be reached in the upper dialog, so the third press shows that Tab goes round:
  // close button, first button, close button. The hidden button is skipped, and the lower dialog
  // is never entered.
  for (let press = 0; press < 3; press++) {
    await userEvent.keyboard('{Tab}');
    visited.push(document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.textContent);
  }
  expect(visited).toEqual(['Закрыть', 'Первая', 'Закрыть']);

  await screen.unmount();
  expect(document.activeElement).toBe(opener);
  opener.remove();
});

function Shapes({ onPress }: { onPress(): void }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Добавить
      </button>
      {isOpen && (
        <ModalDialog title="Фигуры" onClose={() => {}}>
          <button type="button" onClick={onPress}>
            Звезда
          </button>
        </ModalDialog>
      )}
    </>
  );
}

// The guard against double presses is a watcher of its own, so the test starts it before the first
// tap.
test('the second half of a double tap presses nothing in the sheet that the first one opened, a tap elsewhere does at once', async () => {
  watchDoublePresses();
  const onPress = vi.fn();
  const screen = await render(<Shapes onPress={onPress} />);
  // Sends both halves of a tap at the same place, since the place of a press decides whether it
  // belongs to the one before.
  const tap = (name: string, clientX: number) => {
    const button = screen.getByRole('button', { name }).element();
    const press = { pointerType: 'touch', clientX, bubbles: true, cancelable: true };
    button.dispatchEvent(new PointerEvent('pointerdown', press));
    button.dispatchEvent(new MouseEvent('click', press));
  };
  tap('Добавить', 100);
  // As long as the sheet isn't drawn, looking up its button throws and waitFor tries again. The
  // first try that finds it taps 10 pixels from the opening tap, which counts as the second half
  // of a double tap.
  await vi.waitFor(() => tap('Звезда', 110));
  expect(onPress).not.toHaveBeenCalled();
  // No time passes here. Only the distance, 100 pixels from the first tap and 90 from the second,
  // makes it a press of its own.
  tap('Звезда', 200);
  expect(onPress).toHaveBeenCalledOnce();
});

function ExportDialog({ onPress }: { onPress(): void }) {
  const [isBusy, setBusy] = useState(false);
  const press = () => {
    onPress();
    setBusy(true);
  };
  return (
    <ModalDialog title="Экспорт" onClose={() => {}}>
      <Button busy={isBusy} onClick={press}>
        Экспортировать
      </Button>
    </ModalDialog>
  );
}

// The button below is a child of the body beside the container of the dialog, so it becomes inert
// when the dialog opens and is given back when it unmounts.
test('the page below a dialog is out of reach, and a button that gets busy keeps the focus', async () => {
  const below = document.body.appendChild(document.createElement('button'));
  const onPress = vi.fn();
  const screen = await render(<ExportDialog onPress={onPress} />);
  expect(below.inert).toBe(true);
  const button = screen.getByRole('button', { name: 'Экспортировать' });
  (button.element() as HTMLElement).focus();
  // The first Enter makes the button busy, and the second one must then do nothing. One call of
  // onPress and an unmoved focus show both.
  await userEvent.keyboard('{Enter}{Enter}');
  expect(onPress).toHaveBeenCalledOnce();
  expect(document.activeElement).toBe(button.element());

  // What had the focus is gone: Tab begins anew inside, not on the page.
  (document.activeElement as HTMLElement).blur();
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement?.getAttribute('aria-label')).toBe('Закрыть');
  await screen.unmount();
  expect(below.inert).toBe(false);
  below.remove();
});

/** Two dialogs, of which the upper one was opened first. */
function Dialogs() {
  // Only the upper dialog is there at first, and the effect adds the lower one. The list that is
  // mapped has a fixed order, so the dialog that mounts last still stands first in the page.
  const [open, setOpen] = useState(['Выше']);
  // Filters the newest list rather than the rendered one. If one Escape reached both dialogs, both
  // would go and the test would find none instead of one.
  const close = (title: string) => setOpen((titles) => titles.filter((other) => other !== title));
  useEffect(() => setOpen(['Ниже', 'Выше']), []);
  return ['Ниже', 'Выше'].map(
    (title) =>
      open.includes(title) && (
        <ModalDialog key={title} title={title} onClose={() => close(title)}>
          Текст
        </ModalDialog>
      ),
  );
}

test('one press of Escape closes one dialog, even if the upper one was opened first', async () => {
  const screen = await render(<Dialogs />);
  await userEvent.keyboard('{Escape}');
  expect(screen.getByRole('dialog').elements()).toHaveLength(1);
});

// The backdrop is the parent of the dialog. A press on it counts only when no press inside came
// just before, as when a hand slips off the edge.
test('a press beside the dialog closes it, one inside does not, nor one beside it right after that', async () => {
  const onClose = vi.fn();
  const { container } = await render(
    <ModalDialog title="Проект" onClose={onClose}>
      Текст
    </ModalDialog>,
  );
  const dialog = container.querySelector('[role="dialog"]');
  const press = (element: Element | null | undefined) =>
    element?.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  press(dialog);
  press(dialog?.parentElement);
  expect(onClose).not.toHaveBeenCalled();
  // Waits until the press inside no longer holds back the one beside it. The same press that was
  // ignored before now closes the dialog.
  await new Promise((resolve) => setTimeout(resolve, 510));
  press(dialog?.parentElement);
  expect(onClose).toHaveBeenCalledOnce();
});

function Question({ onPress }: { onPress(): void }) {
  const [isOpen, setOpen] = useState(true);
  // The button is fixed in the upper left corner, so that a tap at 10, 10 meets the backdrop while
  // the dialog is open and the button once it is gone.
  return (
    <>
      <button type="button" style={{ position: 'fixed', inset: '0 auto auto 0' }} onClick={onPress}>
        Отменить
      </button>
      {isOpen && (
        <ModalDialog title="Удалить?" onClose={() => setOpen(false)}>
          Текст
        </ModalDialog>
      )}
    </>
  );
}

test('a finger that closes a dialog presses nothing that lies below it', async () => {
  const onPress = vi.fn();
  const screen = await render(<Question onPress={onPress} />);
  // The browser itself turns this touch into pointer events and a click and finds what lies under
  // it. The pause leaves time for a late click to arrive before anything is checked.
  const tap = async () => {
    await cdp().send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 10, y: 10 }] });
    await cdp().send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    await new Promise((resolve) => setTimeout(resolve, 100));
  };
  // Until then it takes no finger.
  await Promise.all(document.getAnimations().map(({ finished }) => finished));
  await tap();
  await expect.poll(() => screen.getByRole('dialog').elements()).toHaveLength(0);
  expect(onPress).not.toHaveBeenCalled();
  // The same tap does press the button now, which proves that the first one would have been
  // noticed had it come through.
  await tap();
  await expect.poll(() => onPress).toHaveBeenCalledOnce();
});

// The content is 600 pixels high in a window of 390, so the dialog has to scroll. The error comes
// only with the second render, as after a refused action, and must show above the actions without
// anybody scrolling.
test('in a low window the dialog shows why it refuses, above its actions', async () => {
  await page.viewport(844, 390);
  const dialog = (isRefused: boolean) => (
    <ModalDialog title="Импорт" onClose={() => {}}>
      <div style={{ height: 600 }} />
      {isRefused && <ErrorLine text="Файл повреждён." />}
      <DialogActions>
        <Button>Отмена</Button>
      </DialogActions>
    </ModalDialog>
  );
  const screen = await render(dialog(false));
  await screen.rerender(dialog(true));
  const [reason, action] = [screen.getByRole('alert'), screen.getByRole('button', { name: 'Отмена' })];
  expect(reason.element().getBoundingClientRect().bottom).toBeLessThan(action.element().getBoundingClientRect().top);
});

test('where letters are large, no field that gets the focus lies under the dialog’s actions', async () => {
  // A small window has the same effect as large letters: twelve fields don't fit, and the actions
  // lie over the part that scrolls.
  await page.viewport(640, 400);
  const names = Array.from({ length: 12 }, (_, k) => `Поле ${k + 1}`);
  const screen = await render(
    <ModalDialog title="Композиция" onClose={() => {}}>
      {names.map((name) => (
        <input key={name} aria-label={name} />
      ))}
      <DialogActions>
        <Button>Отмена</Button>
        <Button>Сохранить</Button>
      </DialogActions>
    </ModalDialog>,
  );
  await Promise.all(document.getAnimations().map(({ finished }) => finished));
  const covered = names.filter((name) => {
    // The name must match exactly, or "Поле 1" would also find "Поле 10" to "Поле 12".
    const field = screen.getByLabelText(name, { exact: true }).element() as HTMLInputElement;
    field.focus();
    const { left, bottom } = field.getBoundingClientRect();
    // Focusing scrolls the field into view. A point 3 pixels above its lower edge then belongs to
    // something else if the actions cover it, and its name lands in the list.
    return document.elementFromPoint(left + 10, bottom - 3) !== field;
  });
  expect(covered).toEqual([]);
});

// The dialog goes into the body, outside the element that holds both the page and the notice. That
// element can't be made inert as a whole, since closest would then find it above the notice, too.
test('notices stay in reach of screen readers also below a dialog that stands elsewhere in the page', async () => {
  const screen = await render(
    <div>
      <main>Проекты</main>
      <div data-above-dialogs>Готово</div>
      {createPortal(
        <ModalDialog title="Автор" onClose={() => {}}>
          Борис
        </ModalDialog>,
        document.body,
      )}
    </div>,
  );
  const isCovered = (text: string) => screen.getByText(text).element().closest('[inert]') !== null;
  expect([isCovered('Проекты'), isCovered('Готово')]).toEqual([true, false]);
});

test('on a phone a search field keeps its place, however little is found', async () => {
  await page.viewport(390, 844);
  // Each thing found adds 40 pixels: 60 of them make 2400, more than the phone is high, and a
  // single one leaves 40.
  const found = (count: number) => (
    <ModalDialog title="Фигуры" onClose={() => {}}>
      <input type="search" aria-label="Поиск" />
      <div style={{ height: count * 40 }} />
    </ModalDialog>
  );
  const screen = await render(found(60));
  const top = () => screen.getByRole('searchbox').element().getBoundingClientRect().top;
  // It climbs up first.
  await Promise.all(document.getAnimations().map(({ finished }) => finished));
  const before = top();
  // The field has to stand near the upper edge already, and then not move by a pixel when the list
  // shrinks.
  expect(before).toBeLessThan(120);
  await screen.rerender(found(1));
  expect(top()).toBe(before);
});

test('while a dialog works, the screen stays on, and only a press beside it does nothing', async () => {
  const release = vi.fn(async () => {});
  // The fake lock has nothing but release, which is all that the test looks at; hence the cast.
  const request = vi.spyOn(navigator.wakeLock, 'request').mockResolvedValue({ release } as never);
  const onClose = vi.fn();
  const dialog = (isWorking: boolean) => (
    <ModalDialog title="Экспорт" onClose={onClose} isWorking={isWorking}>
      19 %
    </ModalDialog>
  );
  const { getByRole, rerender } = await render(dialog(true));
  const pressBeside = () =>
    getByRole('dialog')
      .element()
      .parentElement?.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  pressBeside();
  // The press beside it was ignored, and the lock was asked for once on rendering.
  expect([onClose.mock.calls.length, request.mock.calls.length]).toEqual([0, 1]);
  // Escape still asks to close while the dialog works. The mock closes nothing, so the same dialog
  // stays for the next steps.
  await userEvent.keyboard('{Escape}');
  expect(onClose).toHaveBeenCalledOnce();
  await rerender(dialog(false));
  // The lock comes from a promise, so its release may follow a little after the render that ends
  // the work.
  await expect.poll(() => release.mock.calls.length).toBe(1);
  pressBeside();
  expect(onClose).toHaveBeenCalledTimes(2);
  await rerender(
    <ModalDialog title="Экспорт" onClose={onClose} isUnanswered>
      Сохранить?
    </ModalDialog>,
  );
  pressBeside();
  // Both counts stand where they were: an unanswered dialog ignores the press beside it, but asks
  // for no lock.
  expect([onClose.mock.calls.length, request.mock.calls.length]).toEqual([2, 1]);
  request.mockRestore();
});
