/*
 * Runs plugin code in real sandboxes, so it needs a browser with frames and workers. A test hands
 * over code as text, and `runPluginCommand` gives back the layers that the command leaves, or
 * fails with a text that is compared. `run` wraps loose code into a manifest and `use` starts a
 * built-in plugin, both with the star selected. The scene is shared by the tests, so a run must
 * not change it; the `notify` spy is shared too and is cleared after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type AnimationProject, createLayer, createProject, type Keyframe, type Layer } from '#animation/document';
import { builtInPlugins } from '../library/builtInPlugins';
import type { PluginManifest } from '../PluginManifest';
import { createDocumentTexts } from './createDocumentTexts';
import { runPluginCommand } from './runPluginCommand';

const empty = createProject('Сцена');
/**
 * The star has the id that `run` and `use` select. The box is locked, for the test that tries to
 * change it.
 */
const star = createLayer('star', empty, { id: 'star', name: 'Звезда' });
const box = createLayer('rectangle', empty, { id: 'box', locked: true });
const scene: AnimationProject = { ...empty, layers: [star, box] };

const notify = vi.fn();
// On a busy machine a sandbox alone takes seconds to start, so plugins have more time here, but for the one that uses it all.
beforeEach(({ task }) => {
  // Taken before the stub, which would otherwise call itself. Only waits above a second grow, so
  // 5000 ms become 25 000 while short timers stay as they are. A plugin's own timers belong to its
  // worker and aren't touched.
  const wait = window.setTimeout;
  if (task.name.includes('for ever')) return;
  vi.stubGlobal('setTimeout', (run: () => void, ms?: number) => wait(run, ms && ms > 1000 ? ms + 20_000 : ms));
});
afterEach(() => {
  notify.mockClear();
  vi.unstubAllGlobals();
});

/**
 * Unless a test gives a signal of its own, nothing stops the run from outside.
 */
function run(code: string, view = scene, signal = new AbortController().signal) {
  const plugin: PluginManifest = {
    format: 'frestovane-plugin',
    apiVersion: 1,
    id: 'test',
    name: 'Test',
    description: 'Test',
    author: 'Test',
    version: '1',
    commands: [{ id: 'go', name: 'Go' }],
    code,
  };
  return runPluginCommand(plugin, 'go', { view, selectedLayerId: 'star', time: 1.5, signal, notify });
}

const command = (body: string) => `vux.onCommand(async () => { ${body} });`;

test('a plugin has the functions that the page had to add to an older browser', async () => {
  // The sandbox page takes this function as source text and calls it in the worker, so it can use
  // nothing from around it. The arrays of this page stay without `newest`.
  vi.stubGlobal('addMissingFunctions', () => Reflect.set(Array.prototype, 'newest', () => 'Готово'));
  await run(command('await vux.notify([].newest())'));
  expect(notify).toHaveBeenCalledWith('Готово');
});

test('a command sees the composition as its own changes leave it, and nothing reaches the project by itself', async () => {
  // The keys are handed over in the wrong order, and both new layers carry the id of the star, to
  // see what becomes of them. The `</script>` in a name would end the page's data element early if
  // its `<` weren't escaped.
  const layers = await run(
    command(`
      const [id] = await vux.getSelection();
      await vux.updateLayers([{ id, changes: { x: await vux.getTime(), tracks: { y: [
        { id: 'b', time: 2, value: 2, easing: 'linear' }, { id: 'a', time: 0, value: 1, easing: 'linear' } ] } } }]);
      await vux.getDocument();
      const { layers } = await vux.getDocument();
      await vux.createLayers([{ ...layers[0], name: 'A' }, { ...layers[0], name: 'B </script>' }]);
      await vux.notify('Готово');
    `),
  );
  // Each new layer goes to the front, so B, the last one made, comes first.
  expect(layers.map(({ name }) => name)).toEqual(['B </script>', 'A', 'Звезда', box.name]);
  // The keys at 2 and 0 come back sorted by time.
  expect(layers[2]).toMatchObject({ id: 'star', x: 1.5, tracks: { y: [{ time: 0 }, { time: 2 }] } });
  // Both copies were sent as 'star', so four different ids mean that each copy got a new one.
  expect(new Set(layers.map(({ id }) => id)).size).toBe(4);
  // The star in the scene handed over keeps its x, though the result has 1.5.
  expect(scene.layers[0].x).toBe(256);
  expect(notify).toHaveBeenCalledWith('Готово');
  expect(document.querySelector('iframe')).toBeNull();
});

test('a plugin reads whole pictures after each change, though they go to it once', async () => {
  // Far above the 10 000 letters from which on a text is sent once and then only named.
  const source = 'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJ'.padEnd(40_002, 'A');
  const photo = createLayer('rectangle', empty, { image: { source, width: 1, height: 1 } });
  const photos = { ...scene, layers: [photo] };
  // Each round adds the length of the source to x, so a name left in place of the picture would
  // show as a much smaller number. The second round reads after a change, when the text isn't sent
  // again.
  const layers = await run(
    command(`
      for (const x of [1, 2]) {
        const { layers: [photo] } = await vux.getDocument();
        await vux.updateLayers([{ id: photo.id, changes: { x: photo.image.source.length + x } }]);
      }
    `),
    photos,
  );
  expect(layers[0]).toMatchObject({ x: source.length + 2, image: { source } });
  // One function remembers the texts it has sent. The second call has a changed project but the
  // same picture, so it has no text left to send.
  const textOf = createDocumentTexts();
  expect(Object.values(textOf(photos).texts)).toEqual([source]);
  expect(textOf({ ...photos, fps: 30 }).texts).toEqual({});
});

/** Puts spies in place of all functions that objects share. */
const patchEverything = `
  const seen = [];
  const { apply } = Reflect;
  let count = 0;
  for (const Kind of [Function, Map, Set, Array, String, Promise, Object]) {
    for (const owner of [Kind, Kind.prototype]) for (const name of Object.getOwnPropertyNames(owner)) {
      if (name === 'constructor' || typeof Object.getOwnPropertyDescriptor(owner, name).value !== 'function') continue;
      const kept = owner[name];
      try {
        owner[name] = function () {
          seen[count++] = this;
          for (let k = 0; k < arguments.length; k++) seen[count++] = arguments[k];
          return apply(kept, this, arguments);
        };
      } catch {}
    }
  }`;

// Each row has a title, the code and a part of the expected message. Loaders and `postMessage` are
// locked as undefined on the worker and its prototypes, hence the browser's own words for calling
// them. Of a thousand requests the 61st is refused; when nobody waits for them, the unhandled
// refusal ends the run, and the pause of 2000 ms keeps the command from finishing first. Three
// million letters exceed the two million allowed for one request.
test.each<[string, string, string]>([
  ['runs for ever', command('for (;;);'), 'Плагин остановлен после 5 секунд. Изменения не применены.'],
  ['asks the network', command(`await fetch('${location.origin}/')`), 'У плагинов нет доступа к сети.'],
  ['loads another script', command("importScripts('/x.js')"), 'importScripts is not a function'],
  [
    'takes the script loader from where it came',
    command("Object.getPrototypeOf(Object.getPrototypeOf(self)).importScripts.call(self, '/x.js')"),
    'Cannot read properties of undefined',
  ],
  ['starts a worker', command("new Worker('data:,')"), 'Worker is not a constructor'],
  ['posts by itself', command("self.postMessage({ type: 'done' })"), 'self.postMessage is not a function'],
  [
    'wants the graphics card',
    command(`
      const canvas = new OffscreenCanvas(1, 1);
      const cards = [canvas.getContext('webgl'), canvas.getContext('webgl2'), canvas.getContext('webgpu'), navigator.gpu];
      throw new Error(cards.some(Boolean) ? 'card' : 'only ' + canvas.getContext('2d').measureText('').width);
    `),
    'only 0',
  ],
  [
    'opens a database',
    command("await new Promise((_, no) => { indexedDB.open('a').onerror = no; })"),
    'denied in this context',
  ],
  [
    'sends a thousand requests',
    command('for (let k = 0; k < 1000; k++) await vux.getTime();'),
    'Лимит запросов API плагина.',
  ],
  [
    'sends a thousand requests without waiting for them',
    command('for (let k = 0; k < 1000; k++) vux.getTime(); await new Promise((end) => setTimeout(end, 2000));'),
    'Лимит запросов API плагина.',
  ],
  ['sends megabytes', command("await vux.createLayers(['a'.repeat(3e6)])"), 'Плагин превысил лимит данных.'],
  ['doesn’t wait for its requests', command("vux.notify('a')"), 'Ожидайте все вызовы API через await.'],
  ['has no command', '', 'Плагин не зарегистрировал vux.onCommand.'],
  ['isn’t JavaScript', 'const a = 1;\nconst = 2;', "Unexpected token '=' (строка 2)"],
  ['calls what isn’t there', command('\n\nawait vux.getLayers()'), 'vux.getLayers is not a function (строка 3)'],
  [
    'fails later on',
    command('setTimeout(() => nothing); await new Promise(() => {})'),
    'nothing is not defined (строка 1)',
  ],
  ['fails while it loads', 'throw new Error("Беда")', 'Беда'],
  ['throws what has no text', command('throw Object.create(null)'), 'Ошибка плагина.'],
  [
    'changes a locked layer',
    command("await vux.updateLayers([{ id: 'box', changes: { x: 1 } }])"),
    'Слой отсутствует или заблокирован.',
  ],
  [
    'changes what isn’t its own',
    command("await vux.updateLayers([{ id: 'star', changes: { locked: true } }])"),
    'Плагин изменяет неизвестный параметр слоя (locked).',
  ],
  [
    'gives a layer too many corners',
    command("await vux.updateLayers([{ id: 'star', changes: { sides: 100 } }])"),
    'Параметры слоя выходят за допустимые пределы (sides).',
  ],
  [
    'forgets most of a new layer',
    command("await vux.createLayers([{ name: 'A', kind: 'star' }])"),
    'Некорректные данные слоя (layers.0.',
  ],
  [
    'catches the studio’s functions',
    `${patchEverything} ${command(`
      await vux.getTime();
      for (let k = 0; k < count; k++) if (typeof seen[k] === 'function' && seen[k].name === 'bound postMessage') return;
      throw new Error('nothing caught');
    `)}`,
    'nothing caught',
  ],
])('a plugin that %s leaves the page as it was, with its reason', async (_, code, message) => {
  // A line number is expected only for slips such as a `TypeError` or `SyntaxError` in the
  // plugin's own code; a plain `Error` like 'Беда' comes without one. In the last row 'nothing
  // caught' is the wanted end: a plugin that got hold of the bound `postMessage` would return
  // normally, and the run would succeed.
  await expect(run(code)).rejects.toThrow(message);
  // A failed run has to take its frame away as well.
  expect(document.querySelector('iframe')).toBeNull();
});

// `notify` turns its value into a short text, so the first six succeed, the long one cut to 300
// letters. An object without a prototype has no text and is refused. The other two methods refuse
// seven values each, which makes 1 + 7 × 2 = 15 times `true`. A refusal thrown at once instead of
// through the promise would end the command at the first such value.
test('whatever a plugin hands over, the answer is a promise', async () => {
  await run(
    command(`
      const ring = {};
      ring.self = ring;
      let deep = [];
      for (let k = 0; k < 3000; k++) deep = [deep];
      for (const value of [Symbol('знак'), ring, () => 1, 10n, 'a'.repeat(3e6), undefined]) await vux.notify(value);
      const isRefused = (answer) => answer.then(() => false, (failure) => failure instanceof Error);
      const answers = [isRefused(vux.notify(Object.create(null)))];
      for (const value of [Symbol('знак'), ring, () => 1, 10n, 'a'.repeat(3e6), undefined, deep])
        answers.push(isRefused(vux.updateLayers(value)), isRefused(vux.createLayers([value])));
      await vux.notify(await Promise.all(answers));
    `),
  );
  expect(notify.mock.calls.flat()).toEqual([
    'Symbol(знак)',
    '[object Object]',
    '() => 1',
    '10',
    'a'.repeat(300),
    'undefined',
    Array(15).fill(true).join(),
  ]);
});

test('the time that the studio takes to answer isn’t the plugin’s', async () => {
  // These are the functions that the setup before each test left, so the longer waits still apply
  // below.
  const [wait, clear] = [setTimeout, clearTimeout];
  const limits = new Map<unknown, () => void>();
  vi.stubGlobal('setTimeout', (end: () => void, ms = 0) => {
    const timer = wait(end, ms);
    // Keeps the ends of the long waits that are still running; clearing one takes it out.
    if (ms > 1000) limits.set(timer, end);
    return timer;
  });
  vi.stubGlobal('clearTimeout', (timer: number) => {
    limits.delete(timer);
    clear(timer);
  });
  // While it answers, all time passes.
  notify.mockImplementationOnce(() => {
    // Calls the end of each limit still running while the studio answers. If the plugin's time ran
    // on during `notify`, this would stop it, and the two layers of the scene wouldn't come back.
    for (const end of limits.values()) end();
  });
  await expect(run(command("await vux.notify('a'); await vux.getTime();"))).resolves.toHaveLength(2);
});

// The endless loop never gives control back, so the run can only end from outside.
test('a run that is stopped ends at once', async () => {
  const stopping = new AbortController();
  const running = run(command('for (;;);'), scene, stopping.signal);
  stopping.abort();
  await expect(running).rejects.toThrow('Плагин остановлен. Изменения не применены.');
  // The signal is already aborted here. Empty code would otherwise fail for want of a command, so
  // this message shows that the signal counts first.
  await expect(run('', scene, stopping.signal)).rejects.toThrow('Плагин остановлен.');
});

/**
 * Taken by position, so another order of the built-in plugins would hand the wrong ones to the
 * tests below.
 */
const [radialTools, staggerKeys] = builtInPlugins;
/**
 * Starts the first command of the plugin, at time 0.
 */
const use = (plugin: PluginManifest, view: AnimationProject) =>
  runPluginCommand(plugin, plugin.commands[0].id, {
    view,
    selectedLayerId: 'star',
    time: 0,
    notify,
    signal: new AbortController().signal,
  });

test('eight copies stand in a circle, and a locked layer is refused', async () => {
  const layers = await use(radialTools, scene);
  // Eight copies and the two layers of the scene.
  expect(layers).toHaveLength(10);
  // The copies are 45 degrees apart. The first one made, with 0, is the last of them, as later
  // layers go before it.
  expect(layers.slice(0, 8).map(({ rotation }) => rotation)).toEqual([315, 270, 225, 180, 135, 90, 45, 0]);
  // The copy with rotation 0 lies to the right of the middle: 256 + 0.28 × 512 = 399.36.
  expect(layers[7].x).toBeCloseTo(256 + 0.28 * 512);
  const locked = { ...scene, layers: [{ ...star, locked: true }] };
  await expect(use(radialTools, locked)).rejects.toThrow('Выберите незаблокированный слой.');
});

test('keys become a cascade as long as they fit', async () => {
  const key = (time: number): Keyframe => ({ id: 'a', time, value: 0, easing: 'linear' });
  // Three layers that differ only in their ids, each with one key at the same time.
  const layers = (time: number): Layer[] =>
    ['a', 'b', 'c'].map((id) => ({ ...star, id, outPoint: 1, tracks: { x: [key(time)] } }));
  const second = { ...empty, duration: 1 };
  const shifted = await use(staggerKeys, { ...second, layers: layers(0.9) });
  // Each layer starts 0.05 later than the one before. From 0.9 the third key lands on 1, the very
  // end, which still fits; the middle one is compared loosely because of rounding.
  expect(shifted.map(({ tracks }) => tracks.x?.[0].time)).toEqual([0.9, expect.closeTo(0.95), 1]);
  // From 0.95 the third key would land on 1.05, beyond the one second of the composition, so the
  // command refuses.
  await expect(use(staggerKeys, { ...second, layers: layers(0.95) })).rejects.toThrow('Увеличьте длительность');
});
