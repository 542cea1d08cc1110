/*
 * Checks in a browser that choosing a transition scrolls a low panel to its button, and that the
 * button hands on the default timing.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { LookRecipeControls } from './LookRecipeControls';

test('whoever has chosen a transition sees the button that makes its keys, also in a low panel', async () => {
  const onApply = vi.fn();
  const time = { now: () => 0.5, subscribe: () => () => {} };
  await render(
    <div style={{ width: 250, height: 280, overflow: 'auto' }}>
      <LookRecipeControls fps={60} duration={3} time={time} count={4} onApply={onApply} />
    </div>,
  );
  const apply = page.getByRole('button', { name: 'Создать ключи перехода' });
  await expect.element(apply).not.toBeInViewport();
  await page.getByRole('button', { name: 'Плавный подъём' }).click();
  await expect.element(apply).toBeInViewport({ ratio: 1 });
  await apply.click();
  // Four layers end at 0.5 + 0.6 + 3 × 0.08 = 1.34 of 3 seconds, so the button is enabled.
  expect(onApply.mock.calls).toEqual([['smooth-slide', { start: 0.5, duration: 0.6, strength: 1, stagger: 0.08 }]]);
});
