/*
 * Opens menus partly outside a small window, or with many items, and checks that they end up
 * inside it and that the last item can be reached by key.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Menu, MenuItem } from './Menu';

test.each([
  [3, { right: -40, bottom: -40 }],
  [3, { left: -40, top: -40 }],
  [30, { left: 300, top: 60 }],
])(
  'a menu of %i items opened at %o lies in the window, and the keyboard reaches its last item',
  async (count, place) => {
    await page.viewport(844, 390);
    const names = Array.from({ length: count }, (_, n) => `Item ${n}`);
    await render(
      <div style={{ position: 'fixed', ...place }}>
        <Menu label="Actions" onClose={() => {}}>
          {names.map((name) => (
            <MenuItem key={name}>{name}</MenuItem>
          ))}
        </Menu>
      </div>,
    );
    const isInWindow = (element: Element) => {
      const { left, right, top, bottom } = element.getBoundingClientRect();
      // The menu keeps 8 pixels from each edge: 844 - 8 = 836 and 390 - 8 = 382.
      return left >= 8 && top >= 8 && right <= 836 && bottom <= 382;
    };
    // The menu focuses its first item when it opens, so one step up from index 0 gives -1, the
    // last.
    await userEvent.keyboard('{ArrowUp}');
    const last = page.getByRole('menuitem').last().element();
    await expect.poll(() => [document.activeElement === last, isInWindow(last)]).toEqual([true, true]);
    await expect.poll(() => isInWindow(page.getByRole('menu').element())).toBe(true);
  },
);
