import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { AnimationProject } from '#animation/document';
import { createTestHostShell, silence, type TestHostShell } from '#platform/testing';
import { starInTheEvening } from '../testing/starInTheEvening';
import '../texts';
import { ExportDialog } from './ExportDialog';

let shell: TestHostShell | undefined;
afterEach(() => shell?.remove());

const project = starInTheEvening({ title: 'Звезда', duration: 0.2 });

async function openDialog(changes: Partial<AnimationProject> = {}) {
  shell = createTestHostShell();
  const handlers = { onClose: vi.fn(), notify: vi.fn() };
  const screen = await render(<ExportDialog project={{ ...project, ...changes }} time={0.1} {...handlers} />);
  return {
    ...handlers,
    screen,
    shell,
    press: (name: string | RegExp) => userEvent.click(screen.getByRole('button', { name })),
  };
}

test('each format becomes a file of its kind', async () => {
  const { notify, press, shell } = await openDialog();
  const formats = [
    'Telegram sticker',
    'Видео WebM',
    'Анимированный GIF',
    'Lottie JSON',
    'Вектор SVG',
    'Изображение PNG',
    'Файл проекта',
    'Видео MP4',
  ];
  for (const [index, format] of formats.entries()) {
    await press(new RegExp(`^${format}`));
    await press(/^Экспортировать/);
    await expect.poll(() => notify.mock.calls.length).toBe(index + 1);
  }
  expect(new Set(notify.mock.calls.flat())).toEqual(new Set(['Файл сохранён']));

  const files = shell.calls.filter(({ operation }) => operation === 'saveFile').map(({ args }) => args.map(String));
  expect(files.map(([name, type, content]) => [name, type, atob(content).slice(0, 4)])).toEqual([
    ['Звезда.tgs', 'application/x-tgsticker', '\x1f\x8b\x08\x00'],
    ['Звезда.webm', 'video/webm', '\x1a\x45\xdf\xa3'],
    ['Звезда.gif', 'image/gif', 'GIF8'],
    ['Звезда.json', 'application/json', '{"v"'],
    ['Звезда.svg', 'image/svg+xml', '<svg'],
    ['Звезда.png', 'image/png', '\x89PNG'],
    ['Звезда.vux.json', 'application/json', '{\n  '],
  ]);
  const video = shell.calls.filter(({ operation }) => /Video/.test(operation));
  expect(video.map(({ operation }) => operation)).toEqual([
    'startVideo',
    ...Array(12).fill('addVideoFrame'),
    'finishVideo',
  ]);
  expect(video.at(-1)?.args[1]).toBe('Звезда.mp4');
});

test('people who hear the page are told once why a sticker can’t be exported', async () => {
  const { press, screen } = await openDialog({ width: 400 });
  await press('Telegram sticker');
  const result = screen.getByRole('status');
  await expect.element(result).toHaveTextContent(/512/);
  await expect.element(screen.getByRole('button', { name: 'Экспортировать' })).toBeDisabled();
  expect(screen.getByRole('alert').elements()).toEqual([]);
});

const whiteGround = /^Прозрачный фон станет белым/;
const smallVideo = /^Видео будет маленьким/;

test.each<[string, RegExp, Partial<AnimationProject>, number]>([
  ['on nothing hears that it gets a white ground', whiteGround, { background: 'transparent', layers: [] }, 3],
  ['on a colour hears of no white ground', whiteGround, { background: '#102030', layers: [] }, 0],
  ['on a layer that fills the frame hears of none either', whiteGround, { background: 'transparent' }, 0],
  ['of a word’s size hears that the film will be small', smallVideo, { width: 160, height: 100 }, 2],
  ['of a usual size hears of no small one', smallVideo, { width: 270, height: 480 }, 0],
])('who makes a film or GIF %s', async (_, text, changes, warnings) => {
  const { press, screen } = await openDialog(changes);
  const warning = screen.getByText(text);
  let heard = 0;
  for (const format of ['Видео MP4', 'Видео WebM', 'Анимированный GIF']) {
    await press(new RegExp(`^${format}`));
    await expect.element(screen.getByRole('button', { name: /^Экспортировать/ })).toBeEnabled();
    heard += warning.elements().length;
  }
  expect(heard).toBe(warnings);
});

test('the dialog says the size that the file gets', async () => {
  const odd = { ...project, width: 375, height: 667 };
  const screen = await render(<ExportDialog project={odd} time={0} onClose={() => {}} notify={() => {}} />);
  for (const [format, size] of [
    ['Видео MP4', '376 × 668'],
    ['Видео WebM', '375 × 667'],
  ]) {
    await userEvent.click(screen.getByRole('button', { name: new RegExp(`^${format}`) }));
    await expect.element(screen.getByText(size)).toBeVisible();
  }
});

test('a device that never says whether it has saved the file doesn’t hold the dialog', async () => {
  const { notify, press, screen, shell } = await openDialog();
  shell.replies.saveFile = silence;
  await press(/Файл проекта/);
  await press('Экспортировать');
  await expect.poll(() => shell.calls.at(-1)?.operation).toBe('saveFile');
  await press('Отменить экспорт');
  await expect.element(screen.getByRole('alert')).toHaveTextContent('Экспорт отменён');
  expect(notify).not.toHaveBeenCalled();
});

test('closing the dialog during an export only cancels it, and nothing is kept', async () => {
  const { notify, onClose, press, screen, shell } = await openDialog();
  shell.replies.addVideoFrame = silence;
  await press(/MP4/);
  await press('Экспортировать');
  await expect.poll(() => shell.calls.at(-1)?.operation).toBe('addVideoFrame');
  await press('Закрыть');
  await expect.element(screen.getByRole('alert')).toHaveTextContent('Экспорт отменён');
  expect(shell.calls.at(-1)?.operation).toBe('cancelVideo');
  expect([notify, onClose].map(({ mock }) => mock.calls.length)).toEqual([0, 0]);
  await userEvent.keyboard('{Escape}');
  expect(onClose).toHaveBeenCalledOnce();
});

test('a phone on its side shows at once why a format can’t be exported', async () => {
  await page.viewport(844, 390);
  const outside = project.layers.map((layer) => ({ ...layer, x: 0 }));
  const screen = await render(
    <ExportDialog project={{ ...project, layers: outside }} time={0} onClose={() => {}} notify={() => {}} />,
  );
  const reason = screen.getByText(/выходит за край холста/);
  await expect.element(reason).toBeVisible();
  const actions = screen.getByRole('button', { name: 'Экспортировать' }).element().getBoundingClientRect();
  expect(reason.element().getBoundingClientRect().bottom).toBeLessThan(actions.top);
});
