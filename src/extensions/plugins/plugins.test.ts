/*
 * Tests what counts as a valid plugin file, which publication ids a link may have, and how the
 * device's library keeps plugins. The first two need no surroundings. The library tests run on a
 * stubbed window and localStorage, renewed before each test; the map behind the storage lets a
 * test also write a damaged library straight into it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { isPluginPublicationId } from './isPluginPublicationId';
import { builtInPlugins } from './library/builtInPlugins';
import { allPlugins, installPlugin, readPluginLibrary, removePlugin, setPluginSaved } from './library/PluginLibrary';
import { pluginTexts } from './library/pluginTexts';
import { parsePluginManifest } from './PluginManifest';

/**
 * A valid plugin that the cases below change one field at a time.
 */
const manifest = {
  format: 'frestovane-plugin' as const,
  apiVersion: 1 as const,
  id: 'mine',
  name: 'Mine',
  description: 'Does something.',
  author: 'Anna',
  version: 'first',
  commands: [{ id: 'go', name: 'Go' }],
  code: 'vux.onCommand(() => {})',
};

const wrongFile = 'Выберите функциональный плагин .vuxextension.json с API версии 1.';
const wrongWords = 'Некорректные сведения о плагине.';
const wrongCommands = 'Некорректные команды плагина.';
const go = manifest.commands[0];

// The columns are title, change, message (null if the file is good) and the path of the faulty
// field. Paths count from 0, so of two commands with one id the second is blamed, as
// `commands.1.id`.
test.each<[string, object, string | null, string?]>([
  ['as it should be', {}, null],
  ['with a field that nobody knows', { icon: '' }, wrongFile, 'icon'],
  ['of another API', { apiVersion: 2 }, wrongFile, 'apiVersion'],
  ['with a way out of its folder as id', { id: '../a' }, wrongFile],
  ['with code of 200,000 letters', { code: 'a'.repeat(200_000) }, null],
  ['with code of one letter more', { code: 'a'.repeat(200_001) }, wrongFile],
  ['with 17 commands', { commands: Array.from({ length: 17 }, (_, k) => ({ id: `c${k}`, name: 'C' })) }, wrongFile],
  ['with a blank name', { name: '   ' }, wrongWords, 'name'],
  ['with two commands of one id', { commands: [go, go] }, wrongCommands, 'commands.1.id'],
  ['with a command that brings code', { commands: [{ ...go, run: '' }] }, wrongCommands, 'commands.0.run'],
  ['with a command that is none', { commands: [null] }, wrongCommands, 'commands.0'],
])('a plugin %s', (_, change, message, place) => {
  const text = JSON.stringify({ ...manifest, ...change });
  // A row without a path leaves the cause unchecked. A good file is compared as text, so a field
  // added, dropped or moved by the parser fails the test.
  if (message)
    expect(() => parsePluginManifest(text)).toThrow(
      expect.objectContaining({ message, ...(place && { cause: place }) }),
    );
  else expect(JSON.stringify(parsePluginManifest(text))).toBe(text);
});

test('a file that is no JSON says where', () => {
  // The end of the message is left open, as engines word their JSON errors differently.
  expect(() => parsePluginManifest('{ "id": mine }')).toThrow(/^Файл плагина — не JSON: .+/);
});

// A UUID counts only in small letters, and `builtin-` only with something after it.
test.each([
  ['0f8fad5b-d9cb-469f-a165-70867728950e', true],
  ['0F8FAD5B-D9CB-469F-A165-70867728950E', false],
  ['builtin-vux-radial-tools', true],
  ['builtin-', false],
  ['vux-radial-tools', false],
])('a link to %s is followed: %s', (id, isFollowed) => expect(isPluginPublicationId(id)).toBe(isFollowed));

const stored = new Map<string, string>();
beforeEach(() => {
  stored.clear();
  // A new target for each test, so listeners needn't be removed.
  vi.stubGlobal('window', new EventTarget());
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
});
afterEach(() => void vi.unstubAllGlobals());

test('a library keeps each plugin once, renews it, and forgets it with its marks', () => {
  const changed = vi.fn();
  window.addEventListener('frestovane-editor-plugins-changed', changed);
  installPlugin(manifest);
  installPlugin({ ...manifest, id: 'other' });
  installPlugin({ ...manifest, version: 'second' });
  setPluginSaved('mine', true);
  // Renewing takes the old entry out and adds the new one at the end, so `mine` moves behind
  // `other`. Its installed mark was there already and keeps its place.
  expect(readPluginLibrary()).toMatchObject({
    imported: [{ id: 'other' }, { id: 'mine', version: 'second' }],
    installed: ['mine', 'other'],
    saved: ['mine'],
  });
  installPlugin(manifest, false);
  removePlugin('mine');
  expect(readPluginLibrary()).toMatchObject({ imported: [{ id: 'other' }], installed: ['other'], saved: [] });
  // Four changes before the first look and two after it: each one tells the listeners once.
  expect(changed).toHaveBeenCalledTimes(6);
  // An id that is also the name of an inherited object method must not pass for a known plugin.
  expect(() => setPluginSaved('toString', true)).toThrow('Плагин не найден.');
});

test('the id of a built-in plugin belongs to it alone', () => {
  const [builtIn] = builtInPlugins;
  installPlugin(parsePluginManifest(JSON.stringify(builtIn)));
  // The same content as the built-in one only sets a mark; no copy is stored.
  expect(readPluginLibrary()).toEqual({ imported: [], installed: [builtIn.id], saved: [] });
  expect(() => installPlugin({ ...builtIn, code: manifest.code })).toThrow('Этот ID занят встроенным плагином.');
  // One that takes over its name and its author says where it comes from.
  const makers = [builtIn, { ...builtIn, id: 'double' }].map((plugin) => pluginTexts(plugin).maker);
  // The origin follows from the id, not from the author's name, so the double counts as coming
  // from a file.
  expect(makers).toEqual(['Frestovane · 1.0.0 · встроенный', 'Frestovane · 1.0.0 · из файла']);
});

test('a full device says so in words of the studio', () => {
  vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new DOMException('The quota has been exceeded.', 'QuotaExceededError');
  });
  expect(() => installPlugin(manifest)).toThrow('Не удалось сохранить плагины на устройстве.');
});

test('there is room for 32 own plugins, and a library that holds more counts as none', () => {
  for (let k = 0; k < 32; k++) installPlugin({ ...manifest, id: `plugin-${k}` });
  expect(() => installPlugin(manifest)).toThrow('На устройстве может быть не более 32 собственных плагинов.');
  // Takes the storage key from the map, so the test needn't know it.
  const [[key, text]] = stored;
  const library = JSON.parse(text);
  // A blank code makes this one entry unreadable. It is dropped alone, and its id leaves
  // `installed` with it.
  const damaged = { ...library.imported[3], code: ' ' };
  stored.set(key, JSON.stringify({ ...library, imported: [damaged, ...library.imported.slice(4)] }));
  expect(readPluginLibrary().installed).not.toContain('plugin-3');
  // With 33 entries the whole library counts as empty, and only the built-in plugins remain.
  stored.set(key, JSON.stringify({ ...library, imported: [...library.imported, manifest] }));
  expect(allPlugins()).toHaveLength(builtInPlugins.length);
});
