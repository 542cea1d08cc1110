/*
 * Checks in a real browser what the new project dialog hands to `onCreate`: the defaults, the
 * effect of a preset, and the limits of the number fields. The browser's own form validation takes
 * part, so a refused value shows itself as a call that never comes.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import '../../texts';
import { NewProjectDialog } from './NewProjectDialog';

async function openDialog() {
  const onCreate = vi.fn();
  const screen = await render(<NewProjectDialog onCreate={onCreate} onClose={() => {}} />);
  return { onCreate, screen, create: () => userEvent.click(screen.getByRole('button', { name: 'Создать проект' })) };
}

test('Enter makes a sticker at once', async () => {
  const { onCreate } = await openDialog();
  // Nothing is clicked before, so this passes only if the title field has the focus on opening:
  // Enter in a field submits its form.
  await userEvent.keyboard('{Enter}');
  const sticker = { title: 'Моя анимация', width: 512, height: 512, duration: 3, fps: 60, background: 'transparent' };
  expect(onCreate.mock.lastCall?.[0]).toMatchObject(sticker);
});

test('a preset changes the format and leaves the title and the background', async () => {
  const { onCreate, screen, create } = await openDialog();
  await userEvent.fill(screen.getByLabelText('Название'), 'Лиса');
  // The box starts checked, so this click turns transparency off, and the white background must
  // outlast the preset chosen next.
  await userEvent.click(screen.getByText('Прозрачный фон'));
  await userEvent.click(screen.getByRole('button', { name: 'Сторис 1080 × 1920 · 30 FPS' }));
  await create();
  const story = { title: 'Лиса', width: 1080, height: 1920, duration: 5, fps: 30, background: '#ffffff' };
  expect(onCreate.mock.lastCall?.[0]).toMatchObject(story);
});

// 15 is just below the least size and 4097 just above the greatest, while 4096 and 60 are exactly
// at their limits. 100.5 and 0.15 lie within the range but between two steps.
test.each([
  ['Ширина', '15', false],
  ['Ширина', '100.5', false],
  ['Ширина', '4096', true],
  ['Высота', '4097', false],
  ['Высота', '', false],
  ['Длительность, с', '0.15', false],
  ['Длительность, с', '60', true],
])('%s "%s" is accepted: %s', async (field, value, isAccepted) => {
  const { onCreate, screen, create } = await openDialog();
  await userEvent.fill(screen.getByLabelText(field), value);
  await create();
  expect(onCreate).toHaveBeenCalledTimes(isAccepted ? 1 : 0);
});
