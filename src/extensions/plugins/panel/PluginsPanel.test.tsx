/*
 * Runs the panel in a browser with a plugin whose code each test supplies. `openPanel` installs
 * it, renders the panel and presses its command, which then waits for the user's age. A test may
 * change the project through `show` during that wait; `sayAge` lets the run go on. What comes of
 * it is read from the mocks for notices and applied layers, by polling, as the run ends later.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createLayer, createProject, type LayerGradient } from '#animation/document';
import { setDeclaredAge } from '../age/declaredAge';
import { builtInPlugins } from '../library/builtInPlugins';
import { installPlugin } from '../library/PluginLibrary';
import { PluginsPanel } from './PluginsPanel';

const empty = createProject('Сцена');
/**
 * The layer's id is also the panel's selected layer and the one that `rename` changes.
 */
const scene = { ...empty, layers: [createLayer('star', empty, { id: 'star', name: 'Звезда' })] };

// Installed plugins are kept in localStorage, so clearing it keeps one test's plugin out of the
// next.
beforeEach(() => {
  localStorage.clear();
  // Young enough to be asked again before anything that nobody has looked at.
  setDeclaredAge(4);
});

/**
 * Borrows the first built-in manifest for the fields a test doesn't care about. The new id makes
 * it a user's plugin, so its words come with its name. It returns while the question for the age
 * is still open.
 */
async function openPanel(code: string, opened = scene, isShared = false) {
  const [{ commands, ...plugin }] = builtInPlugins;
  installPlugin({
    ...plugin,
    id: 'own',
    name: 'Own',
    commands: [{ id: 'go', name: 'Пуск' }],
    code: `vux.onCommand(async () => { ${code} });`,
  });
  const [notify, onApplyLayers] = [vi.fn(), vi.fn(() => true)];
  const panel = (project = scene) => (
    <PluginsPanel
      project={project}
      sourceProject={project}
      activeCompositionId={null}
      selectedLayerId="star"
      time={0}
      isShared={isShared}
      notify={notify}
      onApplyLayers={onApplyLayers}
      onClose={() => {}}
    />
  );
  const screen = await render(panel(opened));
  await page.getByRole('button', { name: 'Пуск' }).click();
  return { notify, onApplyLayers, show: (project: typeof scene) => screen.rerender(panel(project)) };
}

async function sayAge(age: string): Promise<void> {
  await page.getByRole('combobox').selectOptions(age);
  await page.getByRole('button', { name: 'Подтвердить' }).click();
}

const rename = `await vux.updateLayers([{ id: 'star', changes: { name: 'A' } }]);`;

test('a plugin from a file runs for adults, and all that it changed comes at once', async () => {
  const { notify, onApplyLayers, show } = await openPanel(`${rename} await vux.notify('Готово!');`);
  // As after an answer of a shared project's server, which changes nothing.
  await show(structuredClone(scene));
  await sayAge('18+');
  // The plugin's own notice comes first, with its name; the panel's follows once the layers are
  // applied. The card below still shows the plugin's words.
  await expect
    .poll(() => notify.mock.calls)
    .toEqual([['Плагин «Own»: Готово!'], ['Команда выполнена. Изменения можно отменить.']]);
  // One call with the finished layers, though the plugin called the editor twice: this is what
  // makes the run a single step back.
  expect(onApplyLayers.mock.calls).toEqual([[[{ ...scene.layers[0], name: 'A' }], expect.anything()]]);
  await expect.element(page.getByText('Готово!')).toBeVisible();
  // Answering the question for the age took the focus from the button; the panel gives it back
  // when the run ends.
  await expect.element(page.getByRole('button', { name: 'Пуск' })).toHaveFocus();
});

test('in a shared project a command runs while others go on', async () => {
  const { onApplyLayers, show } = await openPanel(rename, scene, true);
  const newer = { ...scene, title: 'Другая' };
  await show(newer);
  await sayAge('18+');
  const made = [{ ...scene.layers[0], name: 'A' }];
  // The run takes the project anew after the age is given, so the layers are applied to `newer`
  // and not to what was there at the click. Unshared, the same change ends the run, as a case
  // below shows.
  await expect.poll(() => onApplyLayers.mock.calls).toEqual([[made, expect.objectContaining({ project: newer })]]);
});

test('a project with more in it than plugins know can be changed, and keeps that, but no gradient over a new colour', async () => {
  const [star] = scene.layers;
  const fillGradient: LayerGradient = {
    type: 'linear',
    coordinates: [0, 0, 1, 1],
    matrix: [1, 0, 0, 1, 0, 0],
    spread: 'pad',
    stops: [0, 1].map((offset) => ({ offset, color: '#0000ff', opacity: 1 })),
    width: 144,
    height: 144,
  };
  // An empty name and an unknown field: plugins get the layer in strict form, while the real one
  // must keep both.
  const foreign = { ...star, name: '', note: 'of a later version' };
  const copy = 'const { layers } = await vux.getDocument(); await vux.createLayers(layers);';
  const opened = {
    ...scene,
    layers: [
      { ...foreign, fillGradient },
      { ...foreign, id: 'other' },
    ],
  };
  const { notify, onApplyLayers } = await openPanel(
    `${copy} await vux.updateLayers([{ id: 'star', changes: { x: 5, fill: '#ff0000' } }]);`,
    opened,
  );
  await sayAge('18+');
  await expect.poll(() => onApplyLayers.mock.calls).toHaveLength(1);
  // The mock is declared without parameters, so its calls are typed as empty and need the cast.
  const [[layers]] = onApplyLayers.mock.calls as unknown as [[object[]]];
  // The two copies come first, so the old layers begin at index 2. The strict comparison would
  // also fail on a `fillGradient` left behind as undefined.
  expect(layers.slice(2)).toStrictEqual([{ ...foreign, x: 5, fill: '#ff0000' }, opened.layers[1]]);
  // A copy is made from what the plugin saw, and that had no note.
  expect(layers[0]).not.toHaveProperty('note');
  await expect.poll(() => notify.mock.lastCall?.[0]).toContain('Новые слои лежат под всеми остальными.');
});

// Each row has a title, the plugin's code, what the user does after the click, and the last
// notice. The name «Own» stands only before words from the plugin's side; refusals by the studio
// come without it.
test.each<[string, string, (opened: Awaited<ReturnType<typeof openPanel>>) => unknown, string]>([
  ['of a younger user', rename, () => sayAge('16+'), 'Ваша возрастная группа не допускает запуск этого плагина.'],
  [
    'that fails with words like the studio’s own',
    `${rename} throw new Error('Войдите ещё раз.');`,
    () => sayAge('18+'),
    'Плагин «Own»: Войдите ещё раз.',
  ],
  [
    'for a composition that changed meanwhile',
    rename,
    async ({ show }) => {
      // Must come before the age is given: the project is compared with the pressed one right
      // after that, before the plugin's code begins.
      await show({ ...scene, title: 'Другая' });
      await sayAge('18+');
    },
    'Композиция изменилась во время выполнения. Запустите команду ещё раз.',
  ],
  [
    'that is stopped',
    `${rename} for (;;);`,
    async () => {
      await sayAge('18+');
      // The endless loop leaves stopping as the way out. The rename before it is lost, since
      // layers are applied only after a command has ended.
      await page.getByRole('button', { name: 'Остановить плагин' }).click();
    },
    'Плагин остановлен. Изменения не применены.',
  ],
])('a run %s changes nothing and says why', async (_, code, act, reason) => {
  const opened = await openPanel(code);
  await act(opened);
  await expect.poll(() => opened.notify.mock.lastCall).toEqual([reason]);
  expect(opened.onApplyLayers).not.toHaveBeenCalled();
  // An enabled button shows that the panel has left its running state after the failure, too.
  await expect.element(page.getByRole('button', { name: 'Пуск' })).toBeEnabled();
});
