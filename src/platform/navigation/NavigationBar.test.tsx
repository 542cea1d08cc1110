/*
 * Tries both bars in a real browser, with touches sent through the browser's debugging protocol
 * and clicks through `userEvent`. `slide` finds the items' places with `centreOf` and sends them
 * through `touch`; what was chosen is then read from the shared mock `onSelect`, and what is shown
 * from `data-preview`.
 */
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { cdp, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { DockProps, NavItem } from './NavItem';
import { NavigationBar } from './NavigationBar';

const items: NavItem[] = [
  { id: 'home', label: 'Главная', icon: 'home' },
  { id: 'pen', label: 'Перо', icon: 'pen', disabled: true },
  { id: 'effects', label: 'Эффекты', icon: 'effects' },
  { id: 'settings', label: 'Settings', icon: 'settings' },
];

const onSelect = vi.fn<(id: string) => void>();
// All tests share the one mock, so calls left over from one would count in the next.
afterEach(() => onSelect.mockReset());

/**
 * Keeps the active item as an owner would, so that a choice really moves it. The padding leaves
 * room above the bar for the finger and the unfolded settings.
 */
function Bar({ variant, ...rest }: Partial<DockProps> & { variant: string }) {
  const [activeId, setActiveId] = useState('home');
  const select = (id: string) => {
    onSelect(id);
    setActiveId(id);
  };
  return (
    <div style={{ paddingTop: 320 }}>
      <NavigationBar
        variant={variant}
        items={items}
        activeId={activeId}
        onSelect={select}
        ariaLabel="Панель"
        {...rest}
      />
    </div>
  );
}

/** Slides a finger from one item to a place beside another, in pixels, and lifts it. Returns the item that was shown last. */
async function slide(from: string, to: string, beside: { x?: number; y?: number } = {}) {
  const [start, end] = [centreOf(from), centreOf(to)];
  await touch('touchStart', start);
  // Six equal steps, as a finger moves gradually: over 180 pixels each one is 30.
  for (let step = 1; step <= 6; step++)
    await touch('touchMove', {
      x: start.x + ((end.x + (beside.x ?? 0) - start.x) * step) / 6,
      y: start.y + ((beside.y ?? 0) * step) / 6,
    });
  // A busy browser hands over the last move late.
  await new Promise((done) => setTimeout(done, 100));
  await new Promise(requestAnimationFrame);
  // Has to be read before the finger is lifted, which ends the preview.
  const shown = document.querySelector('[data-preview]')?.getAttribute('data-item-id');
  await touch('touchEnd');
  return shown;
}

function centreOf(id: string) {
  const { left, top, width, height } = item(id).getBoundingClientRect();
  return { x: left + width / 2, y: top + height / 2 };
}

function item(id: string): HTMLElement {
  return document.querySelector(`button[data-item-id="${id}"]`) as HTMLElement;
}

/** The tests run in a frame that may be scaled down; touches count in the window around it. */
async function touch(type: 'touchStart' | 'touchMove' | 'touchEnd', place?: { x: number; y: number }) {
  // A frame laid out 800 pixels wide but shown at 400 gives 0.5, so a place at 300 is sent as 150.
  // Without a frame around it the scale is 1.
  const scale = (window.frameElement?.getBoundingClientRect().width ?? innerWidth) / innerWidth;
  // Lifting the finger takes an empty list, as no touch is left then.
  const touchPoints = place ? [{ x: place.x * scale, y: place.y * scale }] : [];
  await cdp().send('Input.dispatchTouchEvent', { type, touchPoints });
}

test.each(['pages', 'editor'])(
  'a finger slides along the %s bar to choose, but not to what is disabled',
  async (variant) => {
    await render(<Bar variant={variant} />);
    expect(await slide('home', 'settings')).toBe('settings');
    expect(onSelect.mock.calls).toEqual([['settings']]);
    expect(document.activeElement).toBe(item('settings'));

    // The first slide has made the settings active, so the second one starts from there with no
    // calls counted.
    onSelect.mockClear();
    await slide('settings', 'pen');
    // Which enabled neighbour gets chosen instead is left open.
    expect(onSelect).not.toHaveBeenCalledWith('pen');
  },
);

test.each(['pages', 'editor'])('let go far from the %s bar, a finger chooses nothing', async (variant) => {
  await render(<Bar variant={variant} />);
  // 120 pixels above is beyond the reach of either bar, yet the item is still previewed while the
  // finger is down.
  expect(await slide('home', 'effects', { y: -120 })).toBe('effects');
  expect(onSelect).not.toHaveBeenCalled();
  expect(document.querySelector('[data-preview]')).toBe(item('home'));
  // The abandoned drag must not swallow the next real click.
  await userEvent.click(item('effects'));
  expect(onSelect.mock.calls).toEqual([['effects']]);
});

test('a flick in the dock goes on to the tool ahead', async () => {
  await render(<Bar variant="editor" />);
  // A little before the middle between the two, where the nearest would still be the first.
  await slide('effects', 'settings', { x: -33 });
  // With tools 60 pixels apart, the finger stops 27 past the first and 33 before the second, and
  // the second is still expected.
  expect(onSelect.mock.calls).toEqual([['settings']]);
});

test('the active tool unfolds its settings, up to the edge of the container around it', async () => {
  const page = await render(
    <div style={{ overflow: 'hidden', marginTop: 40, paddingTop: 100 }}>
      <NavigationBar
        variant="editor"
        items={items}
        activeId="home"
        onSelect={onSelect}
        ariaLabel="Панель"
        expandedContent={<div style={{ height: 400 }}>Быстрые настройки</div>}
      />
    </div>,
  );
  const panel = () => document.querySelector('section')?.getBoundingClientRect().height;
  await userEvent.click(item('home'));
  await expect.element(page.getByText('Быстрые настройки')).toBeVisible();
  // The content is 400 pixels tall, but the container cuts off what rises above its 100 pixels of
  // padding. The height is asked for repeatedly until it is within half a pixel of 99.
  await expect.poll(panel).toBeCloseTo(99, 0);

  await userEvent.click(document.body);
  expect(item('home').ariaExpanded).toBe('false');
  await userEvent.click(item('home'));
  await userEvent.keyboard('{Escape}');
  expect(item('home').ariaExpanded).toBe('false');
  // Unfolding and folding, be it by a press outside or by Escape, are no choice of a tool.
  expect(onSelect).not.toHaveBeenCalled();

  // The owner here keeps `home` active whatever is chosen, so the folding must come from the
  // choice itself and not from a change of the active item.
  await userEvent.click(item('home'));
  await userEvent.click(item('effects'));
  expect(item('home').ariaExpanded).toBe('false');
  expect(onSelect.mock.calls).toEqual([['effects']]);
});

// The dialog lies outside the dock, where a press would otherwise fold the settings and go no
// further. Its button carries `data-item-id` so that `centreOf` finds it.
test('a finger in a dialog that was opened from the unfolded settings presses what it touches', async () => {
  const onPress = vi.fn();
  await render(
    <>
      <Bar variant="editor" expandedContent="Быстрые настройки" />
      <div role="dialog" aria-modal="true">
        <button type="button" data-item-id="choice" onClick={onPress}>
          Размер
        </button>
      </div>
    </>,
  );
  await userEvent.click(item('home'));
  await touch('touchStart', centreOf('choice'));
  await touch('touchEnd');
  await expect.poll(() => onPress).toHaveBeenCalledOnce();
});

// The button counts `pointerdown` and `click` alike. The first tap must deliver neither, while the
// second, with the settings folded, delivers both, hence two calls.
test('a finger beside the unfolded settings only folds them', async () => {
  const onPress = vi.fn();
  await render(
    <>
      <button type="button" data-item-id="canvas" onPointerDown={onPress} onClick={onPress}>
        Холст
      </button>
      <Bar variant="editor" expandedContent="Быстрые настройки" />
    </>,
  );
  const tap = async () => {
    await touch('touchStart', centreOf('canvas'));
    await touch('touchEnd');
  };
  await userEvent.click(item('home'));
  await tap();
  // Waits for the folding to show before the next tap, which would otherwise still meet unfolded
  // settings.
  await expect.poll(() => item('home').ariaExpanded).toBe('false');
  expect(onPress).not.toHaveBeenCalled();
  await tap();
  await expect.poll(() => onPress).toHaveBeenCalledTimes(2);
});
