/*
 * Runs `UiKitsScreen` in a browser against a mocked `fetch`. `answers` maps a method and path to
 * the reply, and tests change its entries between steps to play a server whose data changes. The
 * sample kit is both saved on the device and listed as published, so two cards bear the same name;
 * the device's card is drawn first, which is why queries use `first()` and `last()`.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { sampleKit } from '../../testing/sampleKit';
import { saveUiKit } from '../uiKitLibrary';
import { UiKitsScreen } from './UiKitsScreen';

/**
 * The tests count on its identifier `buttons`, its name «Кнопки» and a component `main` called
 * «Главная».
 */
const kit = sampleKit();
const anna = { id: 'anna', displayName: 'Анна', username: null, avatarUrl: null };
/**
 * The author's identifier differs from that of the signed-in user, so the card offers a report and
 * not the withdrawal of the kit.
 */
const published = {
  id: 'p',
  metadata: kit.metadata,
  componentCount: 1,
  author: { ...anna, id: 'boris' },
  saved: false,
};
let answers: Record<string, unknown>;

// Builds `answers` anew, so what one test changes there doesn't reach the next.
beforeEach(async () => {
  answers = { 'GET /api/kits': { kits: [published], hasMore: false }, 'GET /api/kits/p': { kit } };
  vi.spyOn(window, 'fetch').mockImplementation(async (address, { method = 'GET' } = {}) => {
    // Only the path counts: the query is dropped, so each tab, search and page gets the same list.
    // A route without an entry answers 503, while an empty object is truthy and counts as a reply.
    const answer = answers[`${method} ${new URL(String(address), location.href).pathname}`];
    return answer ? Response.json(answer) : new Response(null, { status: 503 });
  });
  await saveUiKit(JSON.stringify(kit));
});

/**
 * Leaves out `onOpenDesign`, so the screen offers no .fig files. Tests that need them render the
 * screen themselves.
 */
async function open() {
  const on = { onInsert: vi.fn(async () => {}), notify: vi.fn() };
  await render(<UiKitsScreen user={anna} {...on} />);
  return on;
}

test('components are chosen from a kit and inserted; what keeps them out is told, and the choice stays', async () => {
  const { onInsert, notify } = await open();
  // Fails once only; the second click meets the default, which succeeds.
  onInsert.mockRejectedValueOnce(new Error('После вставки получится больше 200 слоёв. Выберите меньше компонентов.'));
  await page.getByRole('button', { name: 'Кнопки' }).first().click();
  await page.getByRole('button', { name: 'Компонент: Главная' }).click();
  const insert = page.getByRole('button', { name: 'На текущий холст · 1' });
  await insert.click();
  await vi.waitFor(() => expect(notify).toHaveBeenCalledWith(expect.stringContaining('больше 200 слоёв')));
  // Nothing is chosen again before this click, so its success shows that the failure left the
  // picker open with its choice.
  await insert.click();
  await expect.element(insert).not.toBeInTheDocument();
  expect(onInsert).toHaveBeenLastCalledWith(
    expect.objectContaining({ metadata: expect.objectContaining({ id: 'buttons' }) }),
    ['main'],
    expect.any(AbortSignal),
  );
});

test('a published kit is checked like any file before anything of it is drawn', async () => {
  // The empty project lacks the fields that the component schema demands, such as `layers`.
  answers['GET /api/kits/p'] = { kit: { ...kit, components: [{ id: 'main', name: 'Главная', project: {} }] } };
  const { notify } = await open();
  const offline = page.getByRole('button', { name: 'На устройство' });
  await offline.click();
  await vi.waitFor(() => expect(notify).toHaveBeenCalledWith(expect.stringContaining('Некорректный UI Kit')));
  answers['GET /api/kits/p'] = { kit };
  await offline.click();
  // One kit is from `beforeEach`, the other is the copy just kept. Both have the same metadata,
  // yet the copy doesn't replace the first.
  await expect.element(page.getByRole('heading', { name: 'На устройстве 2' })).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Обновить на устройстве' })).toBeVisible();
});

test('whoever saves a published kit stays at its card', async () => {
  answers['POST /api/kits/p/save'] = { saved: true };
  await open();
  // Matches the label both before and after a copy is kept, since one from an earlier test may
  // still be on the device.
  const offline = page.getByRole('button', { name: /на устройств/i });
  await expect.element(offline).toBeVisible();
  // Holds the DOM node itself. A locator would also find a new button after a remount, whereas
  // this node stays connected only if the card survives the reloading of the list.
  const button = offline.element();
  // Set before the click, so that the list loaded after saving already has the new mark.
  answers['GET /api/kits'] = { kits: [{ ...published, saved: true }], hasMore: false };
  await page.getByRole('button', { name: 'В Saved: Кнопки' }).last().click();
  await expect.element(page.getByRole('button', { name: 'Убрать из Saved: Кнопки' })).toBeVisible();
  expect(button.isConnected).toBe(true);
});

test('a published kit that opens as a design is read out so', async () => {
  // It only has to be present: the test reads the card's label and opens nothing.
  const design = { filename: 'a.fig', byteLength: 100, sha256: '0'.repeat(64) };
  answers['GET /api/kits'] = { kits: [{ ...published, design }], hasMore: false };
  const on = { onInsert: vi.fn(), notify: vi.fn(), onOpenDesign: vi.fn() };
  await render(<UiKitsScreen user={anna} {...on} />);
  await expect.element(page.getByRole('button', { name: 'Открыть .fig в дизайне: Кнопки' })).toBeVisible();
});

test('a .fig file opens as a design where the screen offers that, and other files are read as kits', async () => {
  const on = { onInsert: vi.fn(), notify: vi.fn(), onOpenDesign: vi.fn(), onOpenFile: vi.fn(async () => {}) };
  await render(<UiKitsScreen user={anna} {...on} />);
  const chooser = page.getByLabelText('Импорт UI Kit');
  await expect.element(chooser).toHaveAttribute('accept', expect.stringContaining('.fig'));
  // Its content is no JSON, so reading it as a kit would fail. The mock must get this very `File`
  // object.
  const design = new File(['fig-kiwi'], 'Экран.fig');
  await chooser.upload(design);
  await vi.waitFor(() => expect(on.onOpenFile).toHaveBeenCalledWith(design));
  await chooser.upload(new File([JSON.stringify(kit)], 'kit.json'));
  await expect.element(page.getByRole('dialog', { name: 'Кнопки' })).toBeVisible();
  // Still once, so the JSON file was read as a kit and not passed on.
  expect(on.onOpenFile).toHaveBeenCalledOnce();
});

test('whoever publishes a changed kit hears that the change waits, also where others wait for nothing', async () => {
  const { notify } = await open();
  // The kit itself is approved and only its correction waits. `publishUiKit` returns true if
  // either is pending, and that leads to the message awaited below.
  Object.assign(answers, {
    'GET /api/config': {},
    'POST /api/community/terms': {},
    'POST /api/kits': { publication: { ...published, status: 'approved', correction: 'pending' } },
  });
  await page
    .getByRole('button', { name: /^Опубликовать/ })
    .first()
    .click();
  // The publish button is disabled until the rules are accepted.
  await page.getByRole('checkbox').click();
  await page.getByRole('button', { name: 'Опубликовать набор' }).click();
  await vi.waitFor(() => expect(notify).toHaveBeenCalledWith(expect.stringContaining('отправлен на проверку')));
});
